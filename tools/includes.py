#!/usr/bin/env python3
"""includes.py SRC: names every include that runs upward, or from one location to another. Other folders of one level may
include each other."""
import pathlib
import re
import sys

LEVELS = [['engine'], ['core', 'save'], ['extensions'], ['map', 'services', 'autotest'], ['locations']]
LEVEL_OF = {folder: level for level, folders in enumerate(LEVELS) for folder in folders}


def faults(root):
    for path in sorted(root.glob('*/**/*')):
        if path.suffix not in ('.h', '.cpp'):
            continue
        folder = path.relative_to(root).parts[0]
        if folder not in LEVEL_OF:
            yield f'{path}: error: {folder}/ is on no level'
            continue
        for number, line in enumerate(path.read_text(encoding='utf-8').splitlines(), 1):
            included = re.match(r'\s*#\s*include "([^"]+)"', line)
            if not included:
                continue
            if LEVEL_OF.get(included[1].split('/')[0], len(LEVELS)) > LEVEL_OF[folder]:
                yield (f'{path}:{number}: error: the include of {included[1]} runs upward: '
                       f'{folder}/ asks through a small interface of its own')
            elif included[1].startswith('locations/') and included[1].split('/')[1] != path.relative_to(root).parts[1]:
                yield (f'{path}:{number}: error: {included[1]} belongs to another location: '
                       'what two use moves to extensions/, and keeps its name')


if __name__ == '__main__':
    sys.exit('\n'.join(faults(pathlib.Path(sys.argv[1]))) or None)
