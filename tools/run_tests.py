#!/usr/bin/env python3
"""run_tests.py PROGRAM [PLACE...] ARGUMENT...: runs the program's tests on all cores and shows those that fail.

"farm" stands for all tests of the farm: those in tests/*/farm, and its own of those that each app and each room have.

A few tests of a suite share a process. One that crashes or takes too long fails alone: the others go on in a new one.
TEST_SECONDS sets how long a test may take: 180, or half an hour when SWEEPS or CHILD_ROUNDS ask for more. With
TEST_OUTPUT=1 what passing tests print is shown too. TEST_SHARE=10 runs a tenth of them, another one each day.
"""
import concurrent.futures
import json
import os
import pathlib
import re
import select
import signal
import subprocess
import sys
import tempfile
import time
import zlib

TESTS_IN_A_PROCESS = 8
LIMIT = float(os.environ.get('TEST_SECONDS', 1800 if {'SWEEPS', 'CHILD_ROUNDS'} & os.environ.keys() else 180))
SHARE = int(os.environ.get('TEST_SHARE', 1))
BEGINS = re.compile(r'\[ RUN      \] (\S+)')
ENDS = re.compile(r'\[ +(OK|FAILED|SKIPPED) +\] .*\((\d+) ms\)$')


def filters_of(place):
    """What a folder of tests is called in the tests' names, and an app in those that each app has."""
    place = place.strip('/').replace('-', '_')
    tests = pathlib.Path(__file__).resolve().parent.parent / 'tests'
    suites = set()
    for source in tests.glob(f'**/{place}/**/*_test.cpp'):
        suites.update(re.findall(r'^TEST(?:_[FP])?\((\w+)', source.read_text(encoding='utf-8'), re.MULTILINE))
    return [f'*/{place}', f'*/{place}_*'] + [f'{start}{suite}.*' for suite in sorted(suites) for start in ('', '*/')]


def is_due(name):
    return (zlib.crc32(name.encode()) + int(time.time()) // 86400) % SHARE == 0


def list_tests(program, arguments):
    """In groups that share a process. Those that are made for each of many things, such as rooms, run alone."""
    listed = subprocess.run([program, *arguments, '--gtest_list_tests'], capture_output=True, text=True)
    if listed.returncode:
        sys.exit(listed.stdout + listed.stderr + 'The tests can\'t be listed')
    groups = []
    suite = ''
    for line in listed.stdout.splitlines():
        name = line.split('#')[0].strip()
        if not line.startswith('  '):
            suite = name if name.endswith('.') and ' ' not in name else ''
            groups.append([])
        elif suite and 'DISABLED_' not in suite + name and is_due(suite + name):
            if len(groups[-1]) == TESTS_IN_A_PROCESS or '/' in name:
                groups.append([])
            groups[-1].append(suite + name)
    return [group for group in groups if group]


def lines_of(process):
    """Ends with None when a test has taken too long."""
    rest = b''
    deadline = time.monotonic() + LIMIT
    while True:
        if time.monotonic() > deadline or not select.select([process.stdout], [], [], deadline - time.monotonic())[0]:
            yield None
            return
        more = os.read(process.stdout.fileno(), 65536)
        *lines, rest = (rest + (more or b'\n')).split(b'\n')
        for line in lines:
            text = line.decode(errors='replace')
            if BEGINS.search(text):
                deadline = time.monotonic() + LIMIT
            yield text
        if not more:
            return


def run_once(program, arguments, names):
    """(name, result, seconds, output) of as many of the tests as one process gets through, and at least one."""
    results = []
    running, output, is_late = None, [], False
    with tempfile.TemporaryDirectory(prefix='tillory-') as folder, subprocess.Popen(
            [program, *arguments, '--gtest_color=no', '--gtest_filter=' + ':'.join(names)], stdin=subprocess.DEVNULL,
            stdout=subprocess.PIPE, stderr=subprocess.STDOUT, start_new_session=True,
            env={**os.environ, 'TEST_TMPDIR': folder + '/'}) as process:
        for line in lines_of(process):
            if line is None:
                is_late = True
                os.killpg(process.pid, signal.SIGKILL)
            elif begins := BEGINS.search(line):
                running, output = begins[1], [line]
            else:
                output.append(line)
                if running and (ends := ENDS.search(line)):
                    results.append((running, ends[1], int(ends[2]) / 1000, output))
                    running, output = None, []
        code = process.wait()
    why = f'took more than {LIMIT:g} s' if is_late else f'ended the program with {code}'
    if running or not results:
        name = running or names[0]
        results.append((name, 'FAILED', 0, output + [f'[  FAILED  ] {name} {why}']))
    elif code and all(result != 'FAILED' for _, result, _, _ in results):
        name = results.pop()[0]
        results.append((name, 'FAILED', 0, output + [f'[  FAILED  ] what came after {name} {why}']))
    return results


def run_group(program, arguments, names):
    results = []
    while names:
        results += run_once(program, arguments, names)
        done = {name for name, *_ in results}
        names = [name for name in names if name not in done]
    return results


def main():
    program, *arguments = sys.argv[1:]
    places = [word for word in arguments if not word.startswith('-')]
    arguments = [word for word in arguments if word.startswith('-')]
    if places:
        arguments.append('--gtest_filter=' + ':'.join(word for place in places for word in filters_of(place)))
    groups = list_tests(program, arguments)
    if not groups:
        print('No test belongs to', ' '.join(places or arguments))
    times_path = program + '.seconds'
    try:
        with open(times_path, encoding='utf-8') as file:
            times = json.load(file)
    except (OSError, ValueError):
        times = {}
    groups.sort(key=lambda names: -sum(times.get(name, 1) for name in names))  # so that no long one comes last

    passed, failed = 0, []
    with concurrent.futures.ThreadPoolExecutor(len(os.sched_getaffinity(0))) as pool:
        runs = [pool.submit(run_group, program, arguments, names) for names in groups]
        try:
            for run in concurrent.futures.as_completed(runs):
                for name, result, times[name], output in run.result():
                    passed += result == 'OK'
                    if result == 'FAILED':
                        failed.append(name)
                    if result != 'OK' or os.environ.get('TEST_OUTPUT'):
                        print('\n'.join(output), flush=True)
        finally:
            pool.shutdown(cancel_futures=True)
    with open(times_path, 'w', encoding='utf-8') as file:
        json.dump(times, file)
    for name in sorted(failed):
        print('Failed:', name)
    print(f'{passed} passed, {len(failed)} failed')
    return 1 if failed or not groups else 0


if __name__ == '__main__':
    sys.exit(main())
