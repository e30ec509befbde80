"""Outfits: what differs is their paints and what is on their front.

    from clothes import *

    suit('police-uniform', 'denim', 'denim', cuffs='honey', front=lambda p, hem: p.flat(star(26, 46, 13), 'honey'))
    dress('raincoat', 'honey', cuffs='apricot', front=..., folded=...)
    romper('frog-romper', 'leaf', front=...)

Each writes its pictures and its prefab, `clothes/NAME`. A front begins at the neck, at y -5, and ends at the hem, which
lies lower when somebody stands; a romper's ends at 72. What is folded lies from -56 to -22.
"""
from picture import Picture, circle

PICTURES, PREFABS = 'content/pictures/clothes', 'content/prefabs/clothes'
LEGS = {
    'stand': 'M-53 84L-60 156Q-61 184 -46 189V194Q-46 198 -42 198H-10Q-6 198 -6 194V189H6V194Q6 198 10 198H42'
             'Q46 198 46 194V189Q61 184 60 156L53 84Z',
    'sit': 'M-55 80L-60 106Q-61 126 -46 131V146Q-46 150 -42 150H-12Q-8 150 -8 146V131H8V146Q8 150 12 150H42'
           'Q46 150 46 146V131Q61 126 60 106L55 80Z'}


def write_prefab(name, base, pictures):
    with open(f'{PREFABS}/{name}.prefab', 'w') as file:
        file.write(f'like clothes/{base}\n')
        file.writelines(f'Sprites/{look}/SpriteRenderer sprite=clothes/{picture}\n' for look, picture in pictures)


def finish(picture, top, cuffs, path):
    picture.line('M41 38L60 78M-33 38L-52 78', top + '.edge', 27).line('M37 34L56 74M-37 34L-56 74', top, 27)
    if cuffs:
        picture.line('M48 85L68 75M-48 85L-68 75', cuffs, 9)
    return picture.save(path)


def fold(name, top, legs, folded):
    p = Picture()
    p.shape('M-34 -26H32Q43 -26 43 -15V-15Q43 -4 32 -4H-34Q-45 -4 -45 -15V-15Q-45 -26 -34 -26Z', legs)
    p.shape('M-31 -56H29Q41 -56 41 -44V-32Q41 -20 29 -20H-31Q-43 -20 -43 -32V-44Q-43 -56 -31 -56Z', top)
    if folded:
        folded(p)
    write_prefab(name, 'outfit',
                 [('Folded', f'{name}-folded'), ('Standing', f'{name}-stand'), ('Sitting', f'{name}-sit')])
    return p.gleam('M-35 -38Q-35 -46 -30 -48').save(f'{PICTURES}/{name}-folded.svg')


def suit(name, top, legs, cuffs=None, front=None, folded=None):
    """A jacket or a shirt, and trousers."""
    files = []
    for pose, hem in (('stand', 128), ('sit', 108)):
        p = Picture().shape(LEGS[pose], legs).line(f'M0 {hem + 8}V{188 if pose == "stand" else 130}', legs + '.edge', 5)
        p.shape(f'M-26 -5C-45 14 -52 60 -59 {hem - 16}Q-61 {hem} -45 {hem}H45'
                f'Q61 {hem} 59 {hem - 16}C52 60 45 14 26 -5Z', top)
        if front:
            front(p, hem)
        files.append(finish(p, top, cuffs, f'{PICTURES}/{name}-{pose}.svg'))
    return files + [fold(name, top, legs, folded)]


def dress(name, paint, cuffs=None, front=None, folded=None):
    """Or a coat."""
    files = []
    for pose, hem in (('stand', 178), ('sit', 140)):
        p = Picture()
        p.shape(f'M-26 -5C-44 14 -50 60 -66 {hem - 18}Q-68 {hem} -50 {hem}H50'
                f'Q68 {hem} 66 {hem - 18}C50 60 44 14 26 -5Z', paint)
        if front:
            front(p, hem)
        files.append(finish(p, paint, cuffs, f'{PICTURES}/{name}-{pose}.svg'))
    return files + [fold(name, paint, paint, folded)]


def romper(name, paint, front=None):
    """For babies."""
    p = Picture().flat(circle(-16, 71, 12) + circle(22, 71, 12), paint + '.edge')
    p.flat(circle(-19, 68, 12) + circle(19, 68, 12), paint)
    p.shape('M-18 -5C-38 10 -42 36 -40 52Q-38 72 -18 72H18Q38 72 40 52C42 36 38 10 18 -5Z', paint, 3)
    if front:
        front(p)
    p.line('M30 24L38 32M-24 24L-32 32', paint + '.edge', 19).line('M27 21L35 29M-27 21L-35 29', paint, 19)
    write_prefab(name, 'baby-outfit', [('Folded', name), ('Standing', name)])
    return [p.line('M-14 2Q0 11 14 2', 'milk', 7).save(f'{PICTURES}/{name}.svg')]
