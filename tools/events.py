#!/usr/bin/env python3
"""events.py ROOT CONTENT...: names every event that a machine waits for and nobody sends.

Code sends events by their names, and so do the settings of machines and of what stands beside them.
"""
import difflib
import re
import subprocess
import sys


def grep(pattern, files, folders, *options):
    found = subprocess.run(['grep', '-rE', *options, *(f'--include=*.{kind}' for kind in files), pattern, *folders],
                           capture_output=True, text=True)
    return found.stdout.splitlines()


def main():
    root, *content = sys.argv[1:]
    places = {}  # of each event
    for line in grep(r'^ +to \S+ on \w', ['machine'], content, '-nH'):
        path, number, text = line.split(':', 2)
        places.setdefault(text.split()[3], []).append(f'{path}:{number}')
    sent = {word.strip('"') for word in grep(r'"\w+"', ['cpp', 'h'], [f'{root}/src', f'{root}/tests/props'], '-oh')}
    if not places.keys() <= sent:
        texts = ['machine', 'room', 'prefab', 'app', 'asset']
        for line in grep('=.*(' + '|'.join(places.keys() - sent) + ')', texts, content, '-h'):
            sent.update(re.findall(r'\w+', line[line.index('='):]))
    faults = []
    for event in places.keys() - sent:
        near = difflib.get_close_matches(event, places.keys() & sent, 1)
        hint = f'; is it "{near[0]}"?' if near else ''
        faults += [f'{place}: error: nobody sends {event}{hint}' for place in places[event]]
    return '\n'.join(sorted(faults)) or None


if __name__ == '__main__':
    sys.exit(main())
