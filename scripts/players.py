"""Installations of the game and practice servers, as journeys start them."""
import argparse
import atexit
import glob
import json
import os
import random
import re
import shutil
import subprocess
import tempfile
import threading
import time
import urllib.request

top = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))
program = os.environ.get("ORVANTA_PROGRAM", top + "/build/orvanta")
options = argparse.Namespace(shots=None, busy=None)  # how all of them play, see scripts/journeys

# They play a copy: what is edited meanwhile would reload the game.
content = tempfile.mkdtemp(prefix="orvanta-content-")
atexit.register(shutil.rmtree, content)
shutil.copytree(top + "/content", content, dirs_exist_ok=True)

# The practice game's events recur each week. Each journey begins on a Sunday at noon, and knows what is on.
week, sunday_noon = 7 * 86400, 3 * 86400 + 43200  # 1970 began on a Thursday
clock = threading.local()  # of the journey that this thread plays


def set_clock():
    clock.ahead = os.environ.get("ORVANTA_SECONDS_AHEAD") or str(int((sunday_noon - time.time()) % week))


def surroundings():
    return dict(os.environ, ORVANTA_SECONDS_AHEAD=clock.ahead)


programs = []  # all that were started, each with the folder of its data


def launch(command, folder, **more):
    # The logs of the server and of its checker begin anew with each start, and what they told counts in the end.
    for path in glob.glob(folder + "/**/*.log", recursive=True):
        os.rename(path, f"{path[:-4]}-until-{len(programs)}.log")
    with open(folder + ".log", "a") as log:
        started = subprocess.Popen(command, stdout=subprocess.PIPE, stderr=log, text=True, **more)
    programs.append((folder, started))
    return started


class Player:
    """One installation: a data folder, and the content that it plays."""

    def __init__(self, folder, content=content, **environment):
        self.folder, self.content, self.environment = folder, content, environment

    def start(self, journey, *more, settings=None):
        environment = dict(surroundings(), **self.environment, **({"ORVANTA_SETTINGS": settings} if settings else {}))
        # Without the cache freed memory doesn't count as used. The rest is what the tests have, see cmake/suites.cmake.in.
        environment.update(GLIBC_TUNABLES="glibc.malloc.tcache_count=0:glibc.malloc.check=3:glibc.malloc.perturb=165",
                           LD_PRELOAD="libc_malloc_debug.so.0")
        file = f"{self.content}/journeys/{journey}.lua"
        if not os.path.exists(file):
            file = f"{self.content}/journeys/staged/{journey}.lua"
        if "/" in journey:
            file = journey
        command = [program, "--data", self.folder, "--content", self.content, "--journey", file, *more]
        # Where odd values or faults are planted, or rewards fly over a window, a form does not look as players see it.
        # The last two have no time to pose: the server's clock runs on.
        is_odd = "/" in journey or journey in ("odd_first_start", "planted_fault", "debug_rows", "tournament_battle",
                                               "refusals", "achievement_groups")
        command += ["--shots", options.shots] if options.shots and not is_odd else ["--headless"]
        if not settings:
            command.append("--practice")
        if options.busy:
            command += ["--busy", str(options.busy)]
        crowd = os.getloadavg()[0] / os.cpu_count() / 2  # above 1 the machine keeps the server's answers waiting
        if crowd > 1 and "--speed" not in more:
            command += ["--speed", str(max(2, round(20 / crowd)))]
        return launch(command, self.folder, env=environment)

    def play(self, journey, *more, settings=None, patience=1800):  # what it tells
        game = self.start(journey, *more, settings=settings)
        try:
            text = game.communicate(timeout=patience)[0]
        except subprocess.TimeoutExpired:
            game.kill()
            raise Failure(f"{journey} does not end")
        if game.returncode != 0:
            raise Failure(text.strip() or f"{journey} ended with {game.returncode}")
        return text.strip()

    def sent(self):  # the names of the assets that the server had to send in the last game
        with open(f"{self.folder}/practice/server.log") as log:
            return re.findall(r"Sending (\w+?)(?:_[0-9a-f]{32}|\.json)\n", log.read())

    def worlds(self):  # as the server keeps them, the oldest player's first
        with open(f"{self.folder}/practice/players.json") as file:
            return [player["World"] for player in json.load(file)["Players"].values()]


def own_content(folder):  # for a journey that changes it
    return shutil.copytree(content, folder + "-content")


class Failure(Exception):
    pass


def start_server(folder, situation="camp"):  # and where its settings are
    place = folder + "-server"
    settings = place + "/settings.json"
    if not os.path.exists(settings):
        os.makedirs(place)
        port = random.SystemRandom().randrange(20000, 30000, 2)  # nobody else takes it while the server is down
        with open(settings, "w") as file:
            json.dump({"server_url": f"http://127.0.0.1:{port}", "mo_server_url": f"http://127.0.0.1:{port + 1}"}, file)
    server = launch([program, "--for-journeys", "--data", place, "--content", content,
                     "--situation", situation], place, stdin=subprocess.PIPE, env=surroundings())
    server.stdout.readline()  # it is ready
    return server, settings


def ask_server(settings, path, text=None):  # what it answers
    with open(settings) as file:
        values = json.load(file)
    question = urllib.request.Request(values["server_url"] + path, text and text.encode(),
                                      {"Authorization": "Bearer " + values["journey_key"]})
    with urllib.request.urlopen(question) as answer:
        return answer.read()
