#!/usr/bin/env python3
"""batches.py OUT SIZE: writes sources that each include a few of the given ones, and lists them.

A batch holds sources of one folder, chosen by their names alone: a new file changes its own batch and no other, until
the folder has doubled. Standard input has FOLDER=SOURCE for each, separated by semicolons.
"""
import collections
import os
import sys
import zlib

from tables import write_if_changed


def batches(folders, size):
    """The sources of each batch by its name, given those of each folder."""
    found = collections.defaultdict(list)
    for folder, sources in folders.items():
        count = 1
        while count * size < len(sources):
            count *= 2
        for source in sorted(sources):
            found[f'{folder.replace("/", "_")}_{zlib.crc32(source.encode()) % count}'].append(source)
    return found


def main():
    out, size = sys.argv[1], int(sys.argv[2])
    folders = collections.defaultdict(list)
    for pair in filter(None, sys.stdin.read().strip().split(';')):
        folder, source = pair.split('=')
        folders[folder].append(source)
    os.makedirs(out, exist_ok=True)
    paths = []
    for name, sources in sorted(batches(folders, size).items()):
        paths.append(os.path.join(out, name + '.cpp'))
        write_if_changed(paths[-1], ''.join(f'#include "{source}"\n' for source in sources))
    print(';'.join(paths), end='')


if __name__ == '__main__':
    main()
