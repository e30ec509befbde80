"""Pictures in the game's style, written as SVG with a viewBox that fits.

    import sys; sys.path.insert(0, 'tools/draw')
    from picture import *

    cup = Picture()                                   # 100 pixels are a unit, (0, 0) is the pivot, y points down
    cup.shape(box(-30, -62, 60, 62, 12), 'sky')       # a face on its edge; edge=6 for what stands on the floor
    cup.flat(heart(0, -30, 12), 'poppy')              # one colour: PAINT, PAINT.light, PAINT.edge or #RRGGBB
    cup.line('M-24 -50H24', 'milk', 6)                # a round stroke; post() is one with an edge
    cup.gleam('M-22 -48V-36').knob(30, -30)           # the knob of what works when tapped
    shelf.put(cup, 40, -80, scale=0.5, angle=10)      # inside another picture
    cup.save('content/apps/NAME/pictures/cup.svg')

    sheet('sheet.png', ['content/apps/NAME/pictures/cup.svg', ...])     # side by side, also 60 pixels high: look at it
"""
import ctypes
import math
import os
import re
import subprocess

# Light, face and edge.
PAINTS = {
    'milk': ('#FFFDF6', '#FBF3E4', '#DDCDB6'), 'maple': ('#F6DFB8', '#E9C48E', '#C6935A'),
    'walnut': ('#C29B78', '#8F5F40', '#66422D'), 'poppy': ('#F7A592', '#EE5A45', '#BC3B33'),
    'apricot': ('#FBCB9E', '#F79A4B', '#CC6F2A'), 'honey': ('#FFE493', '#F9C441', '#D29722'),
    'leaf': ('#BFDDA0', '#78B259', '#4E8543'), 'sky': ('#B2DBF2', '#74B6DD', '#437FB0'),
    'denim': ('#9DB6DC', '#4A6FA5', '#33507F'), 'plum': ('#CDB4DC', '#9A72B0', '#6F4D87'),
    'rose': ('#FBC7D0', '#F08FA4', '#C4607C'), 'tin': ('#EDF1F0', '#C3CCCC', '#8F9DA0'),
    'ink': ('#8A7781', '#4A3840', '#33232A'),
    'tinted': ('#FFFFFF', '#FFFFFF', '#DCC3B8'),  # the game gives it its colour
}


def colour(name):
    if name.startswith('#'):
        return name
    paint, _, tone = name.partition('.')
    return PAINTS[paint][('light', 'face', 'edge').index(tone or 'face')]


def number(value):
    return f'{value:.1f}'.rstrip('0').rstrip('.')


# ---- Outlines

def circle(x, y, radius, height=None):
    """Or an ellipse, with half its height."""
    r, h, across = number(radius), number(height or radius), number(2 * radius)
    return f'M{number(x - radius)} {number(y)}a{r} {h} 0 1 1 {across} 0a{r} {h} 0 1 1 -{across} 0Z'


def box(x, y, width, height, corner=10):
    c = min(corner, width / 2, height / 2)
    across, down, r = number(width - 2 * c), number(height - 2 * c), number(c)
    return (f'M{number(x + c)} {number(y)}h{across}q{r} 0 {r} {r}v{down}q0 {r} -{r} {r}h-{across}'
            f'q-{r} 0 -{r} -{r}v-{down}q0 -{r} {r} -{r}Z')


def star(x, y, radius, points=5, inner=0.5):
    corners = []
    for i in range(2 * points):
        turn, reach = math.pi * i / points, radius * (inner if i % 2 else 1)
        corners.append(f'{number(x + reach * math.sin(turn))} {number(y - reach * math.cos(turn))}')
    return 'M' + 'L'.join(corners) + 'Z'


def heart(x, y, size):
    def at(dx, dy):
        return f'{number(x + dx * size)} {number(y + dy * size)}'
    return (f'M{at(0, 1)}C{at(-1.75, -.25)} {at(-.75, -1.25)} {at(0, -.45)}'
            f'C{at(.75, -1.25)} {at(1.75, -.25)} {at(0, 1)}Z')


# ---- Pictures

class Picture:
    outlines = 0

    def __init__(self):
        self.parts = []

    def add(self, text):
        self.parts.append(text)
        return self

    def shape(self, outline, paint, edge=4, face=None):
        Picture.outlines += 1
        name = f'a{Picture.outlines}'
        return self.add(f'<g fill="{colour(paint + ".edge")}" transform="translate({edge} {edge})">'
                        f'<path id="{name}" d="{outline}"/></g><use href="#{name}" fill="{colour(face or paint)}"/>')

    def flat(self, outline, paint, opacity=None):
        seen = f' opacity="{opacity}"' if opacity else ''
        return self.add(f'<path fill="{colour(paint)}"{seen} d="{outline}"/>')

    def line(self, way, paint, width=5, opacity=None):
        seen = f' opacity="{opacity}"' if opacity else ''
        return self.add(f'<path fill="none" stroke="{colour(paint)}" stroke-width="{width}"{seen} d="{way}"/>')

    def post(self, way, paint, width=14, edge=4):
        self.add(f'<path fill="none" stroke="{colour(paint + ".edge")}" stroke-width="{width}" '
                 f'transform="translate({edge} {edge})" d="{way}"/>')
        return self.line(way, paint, width)

    def gleam(self, way):
        return self.line(way, '#FFFDF6', 5, '.6')

    def knob(self, x, y, radius=13):
        return self.add(f'<circle cx="{number(x + 3)}" cy="{number(y + 3)}" r="{radius + 3}" fill="#0B7F79"/>'
                        f'<circle cx="{number(x)}" cy="{number(y)}" r="{radius}" fill="#16B5AB" stroke="#FFFDF6" '
                        'stroke-width="6"/>')

    def smile(self, y=-60, width=13, paint='ink.edge'):
        """Two eyes at that height, and a mouth below them."""
        self.flat(circle(-width, y, 5) + circle(width, y, 5), paint)
        return self.line(f'M{1 - width} {y + 14}Q0 {y + 24} {width - 1} {y + 14}', paint, 5)

    def put(self, picture, x=0, y=0, scale=1, angle=0):
        return self.add(f'<g transform="translate({number(x)} {number(y)}) rotate({number(angle)}) scale({scale})">'
                        + '\n'.join(picture.parts) + '</g>')

    def svg(self, left, top, width, height, more=''):
        text = (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{left} {top} {width} {height}"{more} '
                'stroke-linecap="round" stroke-linejoin="round">\n' + '\n'.join(self.parts) + '\n</svg>\n')
        names = {}  # numbered anew in each file, so that what is drawn again is the same
        return re.sub(r'(id="|#)(a\d+)"',
                      lambda found: f'{found[1]}{names.setdefault(found[2], f"a{len(names) + 1}")}"', text)

    def save(self, path):
        far = 4000
        x, y, width, height = ink(self.svg(-far, -far, 2 * far, 2 * far), 2 * far)
        left, top = math.floor(x) - far - 2, math.floor(y) - far - 2
        right, bottom = math.ceil(x + width) - far + 2, math.ceil(y + height) - far + 2
        os.makedirs(os.path.dirname(path) or '.', exist_ok=True)
        with open(path, 'w') as file:
            file.write(self.svg(left, top, right - left, bottom - top))
        return path

    def save_strip(self, path, width, height=224, top=-960):
        """What joins copies of itself, such as a frieze: exactly so wide, around x 0."""
        os.makedirs(os.path.dirname(path) or '.', exist_ok=True)
        with open(path, 'w') as file:
            file.write(self.svg(-width // 2, top, width, height, ' overflow="hidden"'))
        return path


class Rectangle(ctypes.Structure):
    _fields_ = [(name, ctypes.c_double) for name in ('x', 'y', 'width', 'height')]


def ink(svg, size):
    """Where a drawing lies in a view of that size."""
    rsvg = ctypes.CDLL('librsvg-2.so.2')
    rsvg.rsvg_handle_new_from_data.restype = ctypes.c_void_p
    data, error = svg.encode(), ctypes.c_void_p()
    handle = ctypes.c_void_p(rsvg.rsvg_handle_new_from_data(data, ctypes.c_size_t(len(data)), ctypes.byref(error)))
    view, drawn, logical = Rectangle(0, 0, size, size), Rectangle(), Rectangle()
    if not handle or not rsvg.rsvg_handle_get_geometry_for_layer(
            handle, None, ctypes.byref(view), ctypes.byref(drawn), ctypes.byref(logical), ctypes.byref(error)):
        raise ValueError('not a drawing')
    return drawn.x, drawn.y, drawn.width, drawn.height


def sheet(out, files, columns=6, height=200):
    cell, row, parts = height + 110, height + 40, []
    for i, path in enumerate(files):
        with open(path) as file:
            text = file.read()
        x, y = i % columns * cell, i // columns * row
        for copy, (left, tall, wide) in enumerate(((10, height, height), (height + 20, 60, 80))):
            named = re.sub(r'(id="|href="#|url\(#)', rf'\g<1>f{i}-{copy}-', text)
            parts.append(named.replace('<svg ', f'<svg x="{x + left}" y="{y + 10 + height - tall}" width="{wide}" '
                                       f'height="{tall}" ', 1))
        parts.append(f'<text x="{x + 10}" y="{y + height + 30}" font-size="15">{os.path.basename(path)}</text>')
    width, depth = columns * cell, -(-len(files) // columns) * row + 10
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {width} {depth}">'
           f'<path fill="#E7E0D2" d="M0 0H{width}V{depth}H0Z"/>' + ''.join(parts) + '</svg>')
    subprocess.run(['rsvg-convert', '-o', out], input=svg.encode(), check=True)
