"""A new app with its bare rooms: all that the tests ask of it, and an empty corner for each group of props.

    from new_app import *

    bakery = App('bakery', 'Cakes and pizza.', trim='rose')
    bakery.sign('shop', '#F8DCCF', cake, y=40)              # a picture about 100 pixels wide
    bakery.door(leaf='rose', frame='maple')                 # and the stool, table, bin and bin-front as pictures
    bakery.people({'baker': ('woman', 'head1 hairbun hair-red skin2 eyes1 brows1 nose1 mouth1', 'overalls', 'shoes')},
                  on_title={'baker': 'overalls'})
    bakery.title('the bakery with its front off.',
                 {'Upstairs': (4.8, [('baker', -1.2)]), 'Shop': (2.3, []), 'Yard': (2.3, [])})
    bakery.room('street', 'In front of the bakery.', 52, None, 'floor-road', rest=22.9, first=True,
                doors=['ToShop  door  at 12 2.25'], corners=[('window', 6.6, 9, 'the window')],
                people=['CH_Baker  folk/baker  at 8 0.6'],
                scenery=lively('Sun', -4, 8.7, 'house/sun', 'playthings/shine'),
                hearts=[(-24, 7.6), (1, 7.6), (24, 8)], prizes=[('Tart', 'tart', 'treats/swirl', 10)])
    bakery.finish()

Then come `pictures/title.svg`, `pictures/things` for what can be won, `pictures/map/town/NAME.svg` and the tunes.
"""
import os

from picture import Picture, box


def in_words(name):
    return ''.join(part.capitalize() for part in name.split('-'))


def lively(name, x, y, picture, sound='garden/rustle'):
    return f'- {name}  house/lively  at {x} {y} picture {picture}\n    TYClickableObject pointerDownSound={sound}\n'


def tiled(name, picture, width, height, y=0):
    place = f'  at 0 {y}' if y else ''
    return f'- {name}{place}\n    SpriteRenderer sprite={picture} drawMode=Tiled size=({width} {height})\n'


class App:
    def __init__(self, name, about, trim):
        self.name, self.about, self.trim = name, about, trim
        self.folder = f'content/apps/{name}'
        self.pictures = f'{self.folder}/pictures'
        self.rooms = []
        self.write('pictures.list', '# What people take along.\npictures/things  travels')
        for piece, like in (('stool', 'furniture/chair'), ('table', 'furniture/table'), ('bin', 'kitchen/bin')):
            self.write(f'prefabs/{piece}.prefab', f'like {like}\npicture /{self.pictures[8:]}/{piece}'
                       + {'table': '\nTop/BoxCollider size=(1.8 0.1)',
                          'bin': f'\nFront/SpriteRenderer sprite=/{self.pictures[8:]}/bin-front'}.get(piece, ''))
        self.write('prefabs/rest.prefab', '# What every room has, 4.8 wide: a seat, a free surface and a bin.\n'
                   '- Stool  stool  at -1.6 1.7\n- Table  table  at 0.2 1.75\n- Bin  bin  at 1.8 1.75')

    def write(self, path, text):
        path = f'{self.folder}/{path}'
        os.makedirs(os.path.dirname(path), exist_ok=True)
        with open(path, 'w') as file:
            file.write(text.strip('\n') + '\n')

    def sign(self, room, ground, picture, x=0, y=0, scale=1):
        board = Picture().shape(box(-74, -74, 148, 148, 18), 'maple').flat(box(-61, -61, 122, 122), 'maple.edge')
        board.flat(box(-58, -58, 119, 119, 9), ground).put(picture, x, y, scale)
        board.save(f'{self.pictures}/signs/{room}.svg')

    def door(self, leaf, frame='maple', light='honey.light'):
        """Another panel: draw over pictures/door.svg."""
        opening = 'M-104 0V-400Q-104 -426 -78 -426H78Q104 -426 104 -400V0Z'
        shut = Picture().shape(box(-116, -440, 232, 440, 18), frame, 6).flat(opening, leaf)
        shut.flat(box(-80, -176, 160, 150, 14), leaf + '.edge').flat(box(-76, -172, 160, 150, 14), leaf)
        shut.knob(72, -216, 16).save(f'{self.pictures}/door.svg')
        ajar = Picture().shape(box(-116, -440, 232, 440, 18), frame, 6).flat(opening, light)
        ajar.flat('M-104 0V-412L-50 -386V-36Z', leaf + '.edge').flat('M-104 -10V-402L-58 -380V-44Z', leaf)
        ajar.put(Picture().knob(0, 0, 12), -72, -210).save(f'{self.pictures}/door-open.svg')
        self.write('prefabs/door.prefab', 'like house/door\n'
                   f'Closed/SpriteRenderer sprite=/{self.pictures[8:]}/door\nOpen/SpriteRenderer sprite=door-open')

    def people(self, people, on_title):
        """By their names: whom they are like, their sets, outfit and shoes. On the title they wear a picture."""
        for name, (kind, sets, outfit, shoes) in people.items():
            looks = ''.join(f'like people/sets/{part}\n' for part in sets.split())
            if name in on_title:
                self.write(f'prefabs/looks/{name}.prefab', looks)
                looks = f'like looks/{name}\n'
                self.write(f'prefabs/on-title/{name}.prefab', f'like start/figure\n{looks}'
                           f'Sprites/Body/Underwear/SpriteRenderer sprite=clothes/{on_title[name]}-stand')
            self.write(f'prefabs/folk/{name}.prefab', f'like people/{kind}\n{looks}- Sprites\n    - Outfit\n'
                       f'        - clothes/{outfit}\n    - Shoes\n        - clothes/{shoes}')

    def title(self, about, groups):
        """Three groups, each with its height, and with who stands there and where."""
        text = (f'# The title: {about} All that matters lies within a screen of 4:3.\nlike start/title\n'
                f'RoomMainMenu titleAnimations=[{" ".join(groups)}]\n- House  at 0 5\n'
                '    SpriteRenderer sprite=title sortingOrder=1\n')
        for group, (height, who) in groups.items():
            text += f'- {group}  at 0 {height}  scale 0\n    Animator runtimeAnimatorController=appear\n'
            text += ''.join(f'    - {in_words(name)}  on-title/{name}  at {x} 0\n' for name, x in who)
        self.write('menu.room', text)

    def room(self, name, about, width, paper, floor, rest, doors, corners, people, scenery, hearts, prizes,
             first=False):
        """36, 45 or 52 wide; outdoors without a paper.

        A prize is its name, picture, sound and place; a fifth word makes it a day's gift. An app has six and two.
        """
        spans = sorted([(start, end, what) for _, start, end, what in corners] + [(rest - 2.4, rest + 2.4, 'Rest')])
        lines = [f'# {about} From {-width / 2:g} to {width / 2:g}.']
        lines += [f'#  {start:>5g} to {end:>5g}   {what}' for start, end, what in spans]
        lines += ['TYRoom', '', f'- Hearts  corners/{name}/hearts']
        lines += ['- Signpost  map/signpost  at -7.2 2.2'] if first else []
        lines += ['- Things', f'    - Walls  house/{"room" if paper else "outdoors"}-{width}']
        lines += [f'        Wall/SpriteRenderer sprite=house/{paper}'] if paper else []
        lines += [f'        Floor/SpriteRenderer sprite=house/{floor}',
                  f'        Trim/SpriteRenderer sprite=house/trim-{self.trim}',
                  f'    - Scenery  corners/{name}/scenery', f'    - Prizes  corners/{name}/prizes', '']
        lines += [f'    - {door}' for door in doors] + ['', f'    - Rest  rest  at {rest} 0']
        for corner, start, end, what in corners:
            lines.append(f'    - {in_words(corner)}  corners/{name}/{corner}')
            if not os.path.exists(f'{self.folder}/corners/{name}/{corner}.room'):
                self.write(f'corners/{name}/{corner}.room', f'# From {start:g} to {end:g}: {what}.')
        self.write(f'{name}.room', '\n'.join(lines + ['', '    # Who is here'] + [f'    - {who}' for who in people]))
        self.write(f'corners/{name}/scenery.room',
                   '# What belongs to the room itself. It gives way where a corner needs the place.\n' + scenery)
        shown = [f'- HiddenHeart{i + 1}  rewards/heart  at {x} {y}  angle {(-16, 14, -20)[i]}'
                 for i, (x, y) in enumerate(hearts)]
        self.write(f'corners/{name}/hearts.room',
                   '\n'.join(['# Where hearts show. Nothing may cover one wholly.'] + shown))
        won = '# Hidden until they are won.\n'
        for prize, picture, sound, x, *day in prizes:
            won += (f'- {prize}  keepsake  at {x} 0.5\n    Sprites/Body/SpriteRenderer sprite=things/{picture}\n'
                    f'    TYDraggableObject pointerDown={{sound={sound}}}\n'
                    f'    {"TYDayGiftItem" if day else "TYGiftItem"} particleSystemPrefab=effects/once/confetti\n')
        self.write(f'corners/{name}/prizes.room', won)
        self.rooms.append(name)

    def finish(self):
        self.write(f'{self.name}.app', f'# {self.about}\nlike start/main\n- MainMenu  menu\n'
                   + '\n'.join(f'- {in_words(room)}  {room}' for room in self.rooms))
