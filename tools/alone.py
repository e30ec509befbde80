#!/usr/bin/env python3
"""alone.py ROOT [all]: compiles each source, and the table of each header, by itself.

The build compiles several together, so one could live on what another includes. Looks at what has changed since the last
run, and in a fresh checkout at nothing; with "all" at everything.
"""
import concurrent.futures
import hashlib
import json
import os
import pathlib
import re
import shlex
import subprocess
import sys


def table_of(header):
    return 'tables/' + re.sub('[/.]', '_', header) + '.cpp'


def commands(build):
    """How each source and table is compiled: as its batch is."""
    found = {}
    for entry in json.loads(subprocess.check_output(['ninja', '-C', build, '-t', 'compdb'])):
        batch = pathlib.Path(entry['file'])
        if not batch.is_relative_to(build / 'batches'):
            continue
        words = shlex.split(entry['command'])
        compiler = next(i for i, word in enumerate(words) if 'clang++' in word)
        for source in re.findall(r'#include "([^"]+)"', batch.read_text()):
            found[source] = [*words[compiler:words.index('-MD')], '-fsyntax-only']
    return found


def fault(root, source, command):
    place = (root / 'build' if source.startswith('tables/') else root) / source
    ran = subprocess.run([*command, place], cwd=root / 'build', capture_output=True, text=True)
    return ran.returncode and f"{source}: error: doesn't compile alone:\n{ran.stderr}"


def main():
    root = pathlib.Path(sys.argv[1]).resolve()
    sums = {}
    for top in ('src', 'tests/props'):
        for folder, _, files in os.walk(root / top):
            for file in files:
                path = os.path.join(folder, file)
                with open(path, 'rb') as source:
                    sums[os.path.relpath(path, root)] = hashlib.md5(source.read()).hexdigest()
    last = root / 'build/alone.json'
    if sys.argv[2:] == ['all']:
        seen = {}
    else:
        seen = json.loads(last.read_text()) if last.exists() else sums
    changed = [table_of(file) if file.endswith('.h') else file for file in sums if seen.get(file) != sums[file]]
    if changed:
        known = commands(root / 'build')
        with concurrent.futures.ThreadPoolExecutor(len(os.sched_getaffinity(0))) as pool:
            faults = list(filter(None, pool.map(lambda file: fault(root, file, known[file]), filter(known.get, changed))))
        if faults:
            sys.exit('\n'.join(faults))
    last.write_text(json.dumps(sums))


if __name__ == '__main__':
    main()
