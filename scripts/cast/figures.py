"""Figures and pictures as the game's templates describe them, for the scripts that draw them again."""
import copy
import json
import re
from pathlib import Path

RESOURCES = Path(__file__).resolve().parents[2] / "Game/Resources"


def template(path):
    text = (RESOURCES / f"Templates/{path}.json").read_text()
    own = json.loads(re.sub(r"(^|\s)//.*", "", text))  # it may have comments
    if "extends" not in own:
        return own
    whole = template(own["extends"])
    for name, change in own.get("change", {}).items():
        bone(whole, name).update(change)
    return whole


def bone(tree, name):
    if tree["name"] == name:
        return tree
    for child in tree.get("children", []):
        if found := bone(child, name):
            return found
    return None


def source(path):
    """A picture's file: the game's, or one that only these scripts draw from; None if there is none."""
    files = (folder / f"{path}.svg" for folder in (RESOURCES / "Pictures", Path(__file__).with_name("pictures")))
    return next((file for file in files if file.exists()), None)


def picture(path):
    """Width, height and content of a picture."""
    text = source(path).read_text()
    width, height = map(float, re.search(r'viewBox="0 0 (\S+) (\S+)"', text).groups())
    return width, height, re.sub(r"^.*?<svg[^>]*>\n?|</svg>\s*$", "", text, flags=re.S)


def tinted(content, colour):
    share = [int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5)]
    part = lambda text, i: round(int(text[2 * i:2 * i + 2], 16) * share[i])
    return re.sub("#([0-9A-Fa-f]{6})",
                  lambda old: "#%02X%02X%02X" % tuple(part(old[1], i) for i in range(3)), content)


def parts(tree, placed=""):
    """Every visible picture of a tree with its order, placed from the tree's parent."""
    if not tree.get("active", True):
        return
    x, y = tree.get("at", [0, 0])[:2]
    scale = tree.get("scale", 1)
    across, up = scale if isinstance(scale, list) else (scale, scale)
    placed += f"translate({100 * x:g} {-100 * y:g}) rotate({-tree.get('turn', 0):g}) scale({across:g} {up:g}) "
    if "picture" in tree:
        width, height, content = picture(tree["picture"])
        right, top = tree.get("pivot", [0.5, 0.5])
        pivot = f"translate({-width * right:g} {height * (top - 1):g})"
        content = tinted(content, tree.get("colour", "#FFFFFF"))
        content = re.sub(r'(id="|url\(#)', rf"\g<1>{tree['name']}-", content)
        yield tree.get("order", 0), f'  <g transform="{placed}{pivot}">\n{content}  </g>\n'
    for child in tree.get("children", []):
        yield from parts(child, placed)


def write(path, width, height, content):
    head = f'<svg xmlns="http://www.w3.org/2000/svg" width="{width:g}" height="{height:g}" viewBox="0 0 {width:g} {height:g}">\n'
    file = RESOURCES / f"Pictures/{path}.svg"
    file.parent.mkdir(exist_ok=True)
    file.write_text(head + content + "</svg>\n")


def drawn(tree, orders=range(-1, 100)):
    return "".join(content for order, content in sorted(parts(tree), key=lambda part: part[0]) if order in orders)


def changed(tree, **changes):
    tree = copy.deepcopy(tree)
    for name, change in changes.items():
        bone(tree, name).update(change)
    return tree
