"""The journeys that need several starts, a second player or a dying server, each a function. What they play lies in
content/journeys/staged."""
import concurrent.futures
import contextlib
import datetime
import json
import os
import random
import re
import shutil
import signal
import socket
import subprocess
import threading
import time
import zlib

from players import Failure, Player, ask_server, clock, own_content, start_server, sunday_noon, top, week


def base_hour(folder):
    player = Player(folder)
    player.play("base_hour")
    player.play("base_later")


def skip_tutorial(folder):
    player = Player(folder)
    player.play("skip_tutorial")
    player.play("second_start")


def closed_comic(folder):
    player = Player(folder)
    player.play("comic_closed")
    player.play("comic_again")


def new_rules(folder):
    content = own_content(folder)
    Player(folder + "-defence", content).play("called_home")
    Player(folder, content).play("new_rules")


def new_week(folder):
    """A battle at midnight on Sunday, when the events of the next week bring other rules, and a spin of the wheel."""
    clock.ahead = str(int((sunday_noon + 41400 - time.time()) % week))  # half an hour before
    Player(folder).play("new_week")
    clock.ahead = str(int((sunday_noon + 42600 - time.time()) % week))
    Player(folder + "-wheel").play("midnight_wheel")


def downloads(folder):
    player = Player(folder, ORVANTA_LOG="1")
    bundles = ["economy", "icons", "land"]
    expected = [("downloads", "catalog_10000_hi", bundles), ("downloads_again", "catalog_10000_hi", []),
                ("downloads", "catalog_10000_low", ["icons", "land"])]
    for journey, catalogue, wanted in expected:
        player.play(journey)
        sent = player.sent()
        if sent[0] != catalogue or sorted(sent[1:]) != wanted:
            raise Failure(f"{journey}: the server sent {sent}")


def dead_host(folder):
    """The first address of the assets is dead, another one has them."""
    server, path = start_server(folder)
    try:
        with open(path) as file:
            settings = json.load(file)
        host = settings["assets_url"].split("/")[2]
        settings.update(assets_url="http://127.0.0.1:1/assets", assets_hosts=f"127.0.0.1:1 {host}")
        with open(folder + "-settings.json", "w") as file:
            json.dump(settings, file)
        Player(folder).play("downloads", settings=folder + "-settings.json")
    finally:
        server.stdin.close()
        server.wait()


def two_players(folder, story="chat_", situation="camp", *more):
    server, settings = start_server(folder, situation)
    players = []
    try:
        players = [Player(folder + name).start(story + name, *more, settings=settings) for name in ("one", "two")]
        for player in players:
            text = player.communicate(timeout=600)[0]
            if player.returncode != 0:
                raise Failure(text.strip() or f"a player ended with {player.returncode}")
    except subprocess.TimeoutExpired:
        raise Failure("the players wait for each other in vain")
    finally:
        for player in players:
            player.kill()
        server.stdin.close()
        server.wait()


def accounts(folder):
    content = own_content(folder)
    build = content + "/settings/BuildSettings/BuildSettings.json"
    with open(build) as file:
        text = file.read()
    with open(build, "w") as file:  # players' builds don't follow such links
        file.write(text.replace('"version"', '"developBuild": true, "version"', 1))
    player = Player(folder, content)
    player.play("accounts_by_link", player.play("accounts"))
    found = [(world["map"]["2"]["x"], world["user"]["resources"]["uranium"]) for world in player.worlds()]
    if found != [(-14, 730), (-10, 750)]:
        raise Failure(f"the server has collectors and uranium as {found}")


def lost_line(folder):
    player = Player(folder)
    player.play("lost_line")
    if player.worlds()[0]["map"]["2"]["x"] != -14:
        raise Failure("the server has never heard of the command")


def cut_off_layout(folder):
    """The program died while it put another layout into use: no slot was active, and each keeps its arrangement."""
    player = Player(folder)
    player.play("layouts")
    path = folder + "/practice/players.json"
    with open(path) as file:
        state = json.load(file)
    (person,) = state["Players"].values()
    first, second = (person["Notes"]["base_editor_stateBuilder" + slot] for slot in "12")
    former = json.loads(first["Text"])
    places = json.loads(former["base_editor_state"])
    for name, place in places.items():  # the second slot is the base, and was just noted as it stands
        place.update({key: person["World"]["map"][name].get(key, 0) for key in "xy"})
    second["Text"] = json.dumps({**former, "base_editor_state": json.dumps(places)})
    second["Version"] += 1
    with open(path, "w") as file:
        json.dump(state, file)
    player.play("layouts_again")
    with open(path) as file:
        (person,) = json.load(file)["Players"].values()
    if person["Notes"]["base_editor_stateBuilder1"] != first:
        raise Failure("the first layout is lost")


def wake(folder, moment=None):
    """The machine was off, and the next start finds the practice game at that moment. It gives the moment."""
    with changed_game(folder) as state:
        times = state["Clock"]
        now = times["Time"] + times["Skipped"] * 1000  # What was skipped moves the calendar, too.
        moment = moment or now // 1000
        times.update(Time=now, Skipped=0, MachineStart="an earlier one")
        clock.ahead = str(int((times["LatestSystem"] - now) / 1000 + moment - time.time()))
    return moment


@contextlib.contextmanager
def changed_game(folder):  # as the practice server has saved it
    path = folder + "/practice/players.json"
    with open(path) as file:
        state = json.load(file)
    yield state
    with open(path, "w") as file:
        json.dump(state, file)


# What differs between lives although nothing was lost: what shops offer, tours, and how often he came.
passing = re.compile("client_values|daily_offers|embassy|finished|galactic_port|invasion/.*fails|roulette|"
                     "shop_containers|unlockers|user/(activity|obst|other|seen)|user/buildings/91100|"
                     "user/stats/event_tasks_seed|.*/(resource_|capacity|attacks_left|a_)")
states = {1: "being built", 2: "ready", 3: "working", 4: "broken", 5: "full", 8: "his", 9: "the pirates'"}


def name_of(code):  # of what stands on a map
    for path in (f"{top}/content/texts/en.txt", f"{top}/content/texts/en/roster.txt"):
        with open(path) as file:
            if found := re.search(rf"^shop_item_{code // 100 * 100} = (.*)", file.read(), re.MULTILINE):
                return found[1]
    return str(code)


def holdings(state):
    """All that the only player of a practice game owns, and the letters that he can open."""
    found = {}

    def add(place, value):
        if isinstance(value, dict):
            for key, part in value.items():
                add(f"{place}/{key}" if place else key, part)
        elif value and not (isinstance(value, int) and value > 1e9) and not passing.match(place):  # a moment
            found[place] = value

    (player,) = state["Players"].values()
    world = dict(player["World"])
    for number, thing in world.pop("map").items():
        code = thing.get("code", 0)
        if code // 100 * 100 != 91100:  # Rocks grow by themselves.
            add(f"{name_of(code)} {number}", {**thing, "state": states.get(thing.get("state"), thing.get("state"))})
    add("", world)
    add("units that his squad has given", player["Kept"]["online"].get("dntu") or {})
    reports = [one for one in state["Kept"]["raids"]["summaries"] if one.get("attacker_uid") == player["Uid"]]
    found["reports of his attacks"] = len(reports)
    for letter in player["Kept"].get("letters", []):
        goods = {key: letter[key] for key in ("minerals", "uranium", "gold_ore", "rewards") if letter.get(key)}
        if letter["cmd"] == "take_unclaimed_reward":
            goods = {letter["thing"]: letter["inbox_params"]["reward"]["count"]}
        place = f"letter {letter['inbox_params'].get('title')}: {json.dumps(goods)}"
        found[place] = found.get(place, 0) + 1
    return found


def ten_days(folder):
    """The same days go by in one piece, in daily visits, and with the game open. He owns the same in the end."""
    day, night = 86400, 36000
    clock.ahead = str(int(datetime.datetime(2027, 1, 28, 13, tzinfo=datetime.timezone.utc).timestamp() - time.time()))
    Player(folder).play("leaving")
    begin = wake(folder)
    with changed_game(folder) as state:
        (player,) = state["Players"].values()
        player["World"]["user"]["other"]["shield"] = begin + 10 * day - night  # Raiders come in the last night.
        state["Agenda"] = [one for one in state["Agenda"] if one["Name"] != "raid"]

    def live(*visits):
        player = Player(f"{folder}-{len(visits)}")
        shutil.copytree(folder, player.folder)
        for journey, moment in visits:
            wake(player.folder, moment)
            told = player.play(journey, patience=500)
            if moment == begin + day and not re.match("[1-9]", told):
                raise Failure(f"on the next day the tournament shows him \"{told}\"")
        with open(player.folder + "/practice/players.json") as file:
            return holdings(json.load(file))

    end = ("looking_in", begin + 10 * day)
    visits = [("looking_in", begin + number * day) for number in range(1, 10)]
    with concurrent.futures.ThreadPoolExecutor(3) as runs:
        lives = [runs.submit(live, *ways) for ways in ([end], [*visits, end], [("staying", begin), end])]
        away, visiting, staying = (life.result() for life in lives)
    lost = [f"{place}: {away.get(place, 'none')} | {visiting.get(place, 'none')} | {staying.get(place, 'none')}"
            for place in sorted({*away, *visiting, *staying})
            if not away.get(place) == visiting.get(place) == staying.get(place)]
    if lost:
        raise Failure("\n  ".join(["He owns, after days away | with visits | with the game open:", *lost]))
    promised = ["units that his squad has given", "cards/22/2",  # the fragment that he has asked for
                "letter practice_unclaimed_title",  # the pass
                "letter fswm_squads_war_title_text", "letter ftc_tournament_squad_competition_title",
                "letter fsqc_trophy_info_title", "letter fst_title_text"]  # the invasion, the squad's tasks
    if missing := [thing for thing in promised if not any(place.startswith(thing) for place in staying)]:
        raise Failure(f"nobody has got what was promised: {missing}")


def two_devices(folder):
    server, settings = start_server(folder)
    one, two = Player(folder), Player(folder + "-two")
    one.play("first_start", settings=settings)
    shutil.copytree(one.folder, two.folder)
    game = one.start("device_one", settings=settings)
    try:
        game.stdout.readline()
        two.play("device_two", settings=settings)
        if (title := game.stdout.readline().strip()) != "Warning":
            raise Failure(f"the first device says \"{title}\"")
    finally:
        game.kill()
        server.stdin.close()
        server.wait()


class BrokenLine:
    """Leads to the realtime server. The first connection breaks off after so many bytes of the server."""

    def __init__(self, port, limit):
        self.port, self.limit = port, limit
        self.door = socket.create_server(("127.0.0.1", 0))
        threading.Thread(target=self.accept, daemon=True).start()

    def accept(self):
        while True:
            ends = (self.door.accept()[0], socket.create_connection(("127.0.0.1", self.port)))
            threading.Thread(target=self.carry, args=(*ends, None), daemon=True).start()
            threading.Thread(target=self.carry, args=(*reversed(ends), self.limit), daemon=True).start()
            self.limit = None

    @staticmethod
    def carry(source, target, left):
        try:
            while left != 0 and (data := source.recv(left or 65536)):
                target.sendall(data)
                left = left and left - len(data)
        except OSError:
            pass  # the other direction has ended
        for end in (source, target):
            try:
                end.shutdown(socket.SHUT_RDWR)
            except OSError:
                pass


def cuts(folder):
    """The first start, with a line that is cut at every moment of it."""
    server, settings = start_server(folder)
    with open(settings) as file:
        values = json.load(file)
    port = int(values["mo_server_url"].rsplit(":", 1)[1])

    def play(limit):
        line = BrokenLine(port, limit)
        place = f"{folder}-{limit}"
        with open(place + ".json", "w") as file:
            json.dump({**values, "mo_server_url": f"http://127.0.0.1:{line.door.getsockname()[1]}"}, file)
        Player(place).play("cut_start", settings=place + ".json")

    try:
        hour = (clock, "ahead", clock.ahead)  # the server's
        with concurrent.futures.ThreadPoolExecutor(6, initializer=setattr, initargs=hour) as runs:
            list(runs.map(play, range(0, 4200, 350)))
    finally:
        server.stdin.close()
        server.wait()


def statistics(folder):
    """What happens once is counted once, by whichever road it comes."""
    server, settings = start_server(folder)
    try:
        Player(folder).play("statistics", settings=settings)
        counts = json.loads(ask_server(settings, "/practice/statistics"))
    finally:
        server.stdin.close()
        server.wait()
    expected = {"user/sessions/installs/install_device": 1, "event 116283836": 1, "user/sessions/game/login": 1,
                "system/app/activity/activated": 2, "system/app/activity/deactivated": 1}
    if expected.items() - counts.items():
        raise Failure(f"the server has counted {counts}")


def odd_first_start(folder):
    """The first answer of all lacks what the game can't begin without, or leaves a token that is not the player's."""
    server, settings = start_server(folder)
    try:
        for number, oddity in enumerate(("system/configs Absent", "system/configs/lua_code/md5 Absent",
                                         "uid_token UnknownName")):
            ask_server(settings, "/practice/odd", f"home/{oddity}")
            Player(f"{folder}-{number}").play("odd_first_start", settings=settings)
    finally:
        server.stdin.close()
        server.wait()


def server_dies(folder):
    server, settings = start_server(folder)
    game = Player(folder).start("server_dies", settings=settings)
    chance = random.Random(3)
    try:
        game.stdout.readline()
        for _ in range(5):
            time.sleep(chance.uniform(0.2, 1.2))
            server.kill()
            server.wait()
            server, settings = start_server(folder)
        text = game.communicate(timeout=600)[0]
        if game.returncode != 0:
            raise Failure(text.strip())
    except subprocess.TimeoutExpired:
        raise Failure("the player does not come home")
    finally:
        game.kill()
        server.stdin.close()
        server.wait()


def server_never_starts(folder):
    """The server is killed while it starts. Twice is no matter; after the third time the player hears why."""
    for kills in (2, 3):
        place = f"{folder}-{kills}"
        game = Player(place).start("first_start")
        seen = set()
        while game.poll() is None and len(seen) < kills:
            with open(f"/proc/{game.pid}/task/{game.pid}/children") as file:
                for child in set(file.read().split()) - seen:
                    os.kill(int(child), signal.SIGKILL)
                    seen.add(child)
            time.sleep(0.005)
        text = game.communicate(timeout=600)[0]
        with open(place + ".log") as log:
            is_told = "It ended 3 times while it started" in log.read()
        if (game.returncode == 0, is_told) != (kills == 2, kills == 3):
            raise Failure(f"after {kills} kills the game ends with {game.returncode}: {text}")


def popups(folder):
    server, settings = start_server(folder)
    game = Player(folder).start("popups", settings=settings)
    try:
        game.stdout.readline()
        server.kill()
        server.wait()
        if not (line := game.stdout.readline()).startswith("lost"):
            raise Failure("the player is not told that the connection is lost: " + line)
        server, settings = start_server(folder)
        text = game.communicate(timeout=600)[0]
        if game.returncode != 0:
            raise Failure(text.strip())
    except subprocess.TimeoutExpired:
        raise Failure("the player does not come home")
    finally:
        game.kill()
        server.stdin.close()
        server.wait()


def planted_fault(folder):
    """Each of the strict checks fails on a fault that is put in on purpose."""
    game = Player(folder).start("planted_fault")
    text = game.communicate(timeout=600)[0]
    expected = ["missing text: planted", "missing sound: gui.planted", "missing template: Effects/planted",
                "error: Sprite .*planted", "error: .*zo.planted", "judged a command differently: .*Only ours:",
                "less than nothing: user/resources/", "less than nothing on the server: user/resources/",
                "shows its key.*planted_key", "open place.*Planted", "is cut off.*far too long",
                "outside the safe area.*Close", "tapped: it is covered", "tapped: it is switched off",
                "tapped: it lies outside", "tapped: what shows there is .*Panel", "tapped: what shows there is .*Lid"]
    unnoticed = [pattern for pattern in expected if not re.search(pattern, text)]
    if unnoticed or game.returncode == 0:
        raise Failure(f"nobody has noticed {unnoticed} in\n{text}")


def kills(folder):
    """Killed twenty times in the middle of the game: nothing is lost, and nothing is done twice."""
    player = Player(folder)
    chance = random.Random(7)
    agreed = 0
    for _ in range(20):
        game = player.start("go_on")
        time.sleep(chance.uniform(0.3, 2))
        game.send_signal(signal.SIGKILL)
        rounds = [int(number) for number in re.findall(r"round (\d+)", game.communicate()[0])]
        agreed = max([agreed, *rounds])
    player.play("first_start")
    (world,) = player.worlds()
    factory, units = world["map"]["6"], world["factory_units"].get("6", {}).get("100", 0)
    waiting = sum(count for key, count in factory.items() if re.fullmatch(r"a_\d+counter", key))
    bought = units + waiting + (1 if factory.get("out") else 0)
    reached = world.get("client_values", {}).get("journey", {}).get("round", 0)
    if reached < agreed:
        raise Failure(f"the server agreed to round {agreed}, but the world stands at {reached}")
    if world["user"]["resources"]["uranium"] != 750 - 10 * bought:
        raise Failure(f"{bought} units cost {750 - world['user']['resources']['uranium']} uranium")


def battle_killed(folder):
    """Killed or closed in the middle of a battle: it counts once, with all its stars, and the player hears of it. Who
    has seen the result knows it, and what he has chosen there counts."""
    for moment, end in (("star", signal.SIGKILL), ("later", signal.SIGTERM), ("result", signal.SIGTERM),
                        ("doubled", signal.SIGKILL)):
        player = Player(f"{folder}-{moment}")
        game = player.start("battle_killed")
        reached = next((line for line in game.stdout if line.startswith(moment)), "")
        game.send_signal(end)
        game.communicate()
        if not reached:
            raise Failure("the battle did not come so far")
        told = [player.play("battle_killed_later") for _ in range(2)]
        first, second = (int(re.search(r"counted (\d+)", text)[1]) for text in told)
        if first != second or first < int(re.search(r"\d+", reached)[0]):
            raise Failure(f"the battle had reached {reached.strip()}, but counted {first}% and then {second}%")
        if ["You won" in text for text in told] != [moment != "result", False]:
            raise Failure(f"the player should hear once that he has won, unless he has seen it: {told}")
        if moment == "doubled" and reached.split()[-1] != told[0].split()[-1]:
            raise Failure(f"the loot was doubled, and he should have {reached.split()[-1]} minerals: {told[0]}")


def live_battle(folder):
    Player(folder).play("live_battle")
    two_players(folder, "live_", "invaded")


def refusals(folder):  # The question about a busy builder goes when he is free, so the clock must leave time to answer.
    Player(folder).play("refusals", "--speed", "2")


def invasion_help(folder):
    two_players(folder, "help_", "invaded", "--speed", "2")


def phone(folder):
    """What only a phone has, on the program that behaves like one."""
    Player(folder).play("phone", "--player", "Android")


def play_at_random(folder):
    """A player without a plan, in a busy world. SITUATION="war hive" SEED=7 STEPS=2000 plays another one, elsewhere and
    longer."""
    content = own_content(folder)
    for situation in os.environ.get("SITUATION", "newcomer outpost veteran").split():
        player = Player(f"{folder}-{situation}", content)
        steps, seed = int(os.environ.get("STEPS", 80)), int(os.environ.get("SEED", 1))
        while steps > 0:
            with open(content + "/journeys/staged/play_at_random.lua", "w") as file:
                file.write(f"wait_for_home()\nplay_at_random({steps})\n")
            try:
                text = player.play("play_at_random", "--situation", situation, "--seed", str(seed), "--busy", str(seed))
                if re.search(r"^step \d+: ", text, re.MULTILINE):  # he has ended the game after a finding
                    raise Failure(text)
            except Failure as failure:
                text = str(failure)
                if "killed after" not in text:  # which is one of his whims
                    raise
            done = re.findall(r"(\d+) steps", text)  # not all of them when he has ended the game
            steps -= int(done[-1]) if done else 0
            seed += 1000


def written_journey(folder, situation, words):
    with open(folder + ".lua", "w") as file:
        file.write(words)
    return folder + ".lua", "--situation", situation


def closed_in_flight(folder):
    """A phone ends the program while the camera flies and a map is set up. Nobody then asks for what is gone."""
    for situation, place, flight, frames in (
            ("explorer", "fly_out()", 'tap("UIFormCampaignAsteroidsButtons/#HomeButton")', 10),
            ("abyss", "look_at_cell(31, -17) pass(2)", "tap_cell(29, -15)", 3),
            ("hive", "fly_to_hive() drag(640, 300, 640, 420) pass(1)", "tap_cell(-9.7, 8.7)", 6),
            ("outpost", 'open_layouts() tap("UIFormManageBase/#EditButton") settle()',
             'tap("UIFormMessageBox/#Yes")', 1)):
        words = f"""announce("on this machine") announce("Facebook") -- what only a phone has
                    wait_for_map() {place} {flight}
                    for _ = 1, {frames} do coroutine.yield() end"""
        journey = written_journey(f"{folder}-{situation}", situation, words)
        Player(f"{folder}-{situation}").play(*journey, "--player", "Android")


def locked_out(folder, situation, groups):
    """Those with which the game does not go on, and why. After a crash or a hang the next game tries the others."""
    found, tried = [], 0
    while tried < len(groups):
        names = json.dumps(["\n".join(group) for group in groups[tried:]], ensure_ascii=False)
        game = Player(folder).start(*written_journey(folder, situation, f"meet_oddities({{ {names[1:-1]} }})"))
        has_begun, last = False, "it crashes or hangs"
        while True:
            crowd = os.getloadavg()[0] / os.cpu_count()
            watch = threading.Timer(180 * max(1, crowd), game.kill)
            watch.start()
            line = game.stdout.readline().strip()
            watch.cancel()
            if not line:
                break
            word, _, problem = line.partition(" ")
            if word == "tried":
                if problem and not is_right(groups[tried], problem):
                    found.append((groups[tried], problem))
                tried += 1
            elif word == "begun":
                has_begun = True
            else:
                last = line
        if not has_begun:
            raise Failure(f"the game does not begin: {last}")
        if game.wait() != 0 and tried < len(groups):
            found.append((groups[tried], last))
            tried += 1
    return found


# What the game can't do with some odd values. They are tried alone.
limits = [(r"\w+/(world|system)|news/OnForceDisconnect.*", "told"),  # No game can begin.
          (r"\w+/system/request_num", "told|no answer to a command"),  # Without one it answers only the request 0.
          (r"visit/visit_world|battle/opponent", "nothing happens; the game is Builder"),  # He stays at home.
          (r"\w+/(uid_token|system/session_id)", ""),  # The server itself does not accept it later.
          # These lead to the rules of the command that each attempt gives.
          (r"configuration/actions(/actions(/global(/-1(/save_val_to_model.*)?)?)?)?", "refused|a command is lost")]


def limit_of(oddity):  # what may go wrong with it, if anything
    place = oddity.split()[0]
    return next((outcome for places, outcome in limits if re.fullmatch(places, place)), None)


def is_right(group, problem):
    limit = limit_of(group[0])
    return limit is not None and re.match(limit, problem)


def guilty(folder, situation, groups):
    """How many values keep the player out. What does not come home is tried again in halves, until each stands alone."""
    count = 0
    for group, problem in locked_out(folder, situation, groups):
        found = guilty(folder, situation, [group[::2], group[1::2]]) if len(group) > 1 else 0
        if not found:
            print(f"{situation}: {' with '.join(group)}: {problem}", flush=True)
        count += found or 1
    return count


def grouped(oddities, size):
    """Far from each other, so that none hides another one."""
    def is_shy(oddity):  # Another list of the configuration begins another session, which the others would spoil.
        return limit_of(oddity) is not None or "/system/configs" in oddity

    alone = [oddity for oddity in oddities if is_shy(oddity)]
    others = [oddity for oddity in oddities if not is_shy(oddity)]
    while others:
        count, hidings = -(-len(others) // size), []
        for group in [others[i::count] for i in range(count)]:
            hiding = {one for one in group if any(other.startswith(one.split()[0] + "/") for other in group)}
            hidings += [one for one in group if one in hiding]
            yield [one for one in group if one not in hiding]
        others = hidings  # Among themselves, the outer ones come last.
    yield from ([oddity] for oddity in alone)


def oddities(folder):
    """The server says odd things. EVERY=1 tries all; the usual sample is always the same."""
    every, parts = int(os.environ.get("EVERY", 37)), int(os.environ.get("PARTS", 4))
    situations = os.environ.get("SITUATION", "outpost").split()

    def plan(situation):
        place = f"{folder}-{situation}"
        listed = Player(place).play(*written_journey(place, situation, "list_oddities()")).split("\n")
        for kind in os.environ.get("KINDS", "home configuration visit battle news").split():
            names = [name for name in listed if name.startswith(kind)
                     and zlib.crc32(re.sub(r"\d+", "#", name).encode()) % every == 0
                     and (situation == situations[0] or "/system/configs" not in name)]  # the same list everywhere
            groups = list(grouped(names, int(os.environ.get("TOGETHER", 12))))
            share = min(parts, 1 + len(groups) // 30)
            print(f"{situation}, {kind}: {len(names)} odd values in {len(groups)} groups", flush=True)
            for part in range(share):
                yield f"{place}-{kind}-{part}", situation, groups[part::share]

    hour = (clock, "ahead", clock.ahead)
    with concurrent.futures.ThreadPoolExecutor(parts, initializer=setattr, initargs=hour) as runs:
        plans = runs.map(lambda situation: list(plan(situation)), situations)
        count = sum(runs.map(lambda one: guilty(*one), [one for plan in plans for one in plan]))
    if count:
        raise Failure(f"{count} odd values keep the player out")


stories = {story.__name__: story
           for story in (base_hour, skip_tutorial, closed_comic, new_rules, downloads, dead_host, two_players, accounts,
                         lost_line, cut_off_layout, ten_days, two_devices, statistics, cuts, odd_first_start,
                         server_dies, server_never_starts, popups, planted_fault, kills, battle_killed,
                         closed_in_flight, live_battle, invasion_help, refusals, phone, oddities, play_at_random,
                         new_week)}
