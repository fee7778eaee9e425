"""The tables beside this file, one for each area."""
import json
import sys

from sounds.files import LOUDNESS, SCRIPTS, SOUNDS, Sound
from sounds.speech import SPEAKERS

TASKS = SOUNDS.parent / "Tasks.json"
LINES = ("tasks", "remarks")
KINDS = (*LINES, *(kind for kind in LOUDNESS if kind != "voices"))  # in a table


def unique(pairs):
    names = [name for name, _ in pairs]
    if twice := {name for name in names if names.count(name) > 1}:
        raise ValueError(f"{', '.join(sorted(twice))} is defined twice")
    return dict(pairs)


def sounds_of(table):
    tables = json.loads(table.read_bytes(), object_pairs_hook=unique)
    for kind, recipes in tables.items():
        if kind in ("lips", "patients"):
            continue
        if kind not in KINDS:
            raise ValueError(f"{kind} is none of {', '.join(KINDS)}")
        for name, recipe in recipes.items():
            if kind not in LINES:
                yield Sound(table.stem, kind, name, recipe)
            elif isinstance(recipe, list) and len(recipe) == len(SPEAKERS):
                patient = name in tables.get("patients", [])
                for language, text in zip(SPEAKERS, recipe):
                    yield Sound(table.stem, "voices", name, text, language, patient, kind == "tasks")
            else:
                raise ValueError(f"{name} needs a text in each of {', '.join(SPEAKERS)}")


def read_tables():
    sounds, owners = [], {}
    for table in sorted((SCRIPTS / "sounds").glob("*.json")):
        try:
            for sound in sounds_of(table):
                # The game finds a sound by its name alone, in small letters or capitals.
                first = owners.setdefault(sound.name.lower(), sound)
                if first[:3] != sound[:3] or first.is_task != sound.is_task:
                    raise ValueError(f"{sound.name} is defined in {first.table}.json already")
                sounds.append(sound)
        except ValueError as error:
            sys.exit(f"{table}: {error}")
    return sounds


def tasks_of(sounds):
    """What the game reads: the names of the lines that say what to do."""
    return json.dumps(sorted({sound.name for sound in sounds if sound.is_task}), indent=2) + "\n"
