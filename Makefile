# `make` alone tells what there is.
.PHONY: help play test bench fuzz oddities build release sanitize sanitize-some format style headers packages
JOBS ?= $(shell nproc)
SECONDS ?= 300
SITUATIONS = newcomer settled veteran explorer hive invaded season customer holiday
# Of the journeys these reach most of the program in less than five minutes. The longest ones stand last.
FAR_REACHING = army_management attack boosts chat_without_squad evolution gifts hero_drones hive holiday invasion_ends \
	inventory layouts little_room micro_passes offers order_units pass_gift portal ranks reminders replay_shared \
	roulette season_pass settings shop_sections skins_and_modules space space_help space_invasion space_mining \
	space_pirates squad_tasks squad_war squad_war_defence start_arrival supplies tasks tournament tutorial \
	upkeep videos ziggurat squad_war_older battle zerg_campaign squad_leading one_truth_raids whole_roster \
	result_left

help:
	@echo "make play       install what is missing, build, and play from the beginning, or go on where you left"
	@echo "                SITUATION=veteran shows the whole game; content/situations lists the others"
	@echo "make test       install what is missing, build, and run all tests"
	@echo "make bench      run the benchmarks, in an optimised build"
	@echo "make fuzz       feed made-up bytes to all that reads from outside, for SECONDS=300"
	@echo "make oddities   begin the game with every odd value that a server could say, in nine situations or in SITUATION"
	@echo "make sanitize   all tests and all journeys with the address and undefined-behaviour sanitizers"
	@echo "                make sanitize-some plays only the few journeys that reach most of the program"
	@echo "make format     give all sources the one style; make style only tells what it would change"
	@echo "make headers    the ten headers that cost a full build most"

packages:
	@scripts/install-packages

build/build.ninja: | packages
	@cmake -S . -B build -G Ninja >/dev/null

build: packages build/build.ninja
	@ninja -C build -j $(JOBS)

build/release/build.ninja: | packages
	@cmake -S . -B build/release -G Ninja -DCMAKE_BUILD_TYPE=RELEASE >/dev/null

release: packages build/release/build.ninja
	@ninja -C build/release -j $(JOBS) orvanta

play: packages build/build.ninja
	@ninja -C build -j $(JOBS) orvanta
	@build/orvanta --practice $(if $(SITUATION),--situation $(SITUATION))

test: build
	@cd build && ctest -j $(JOBS) --output-on-failure --no-tests=error

bench: packages build/release/build.ninja
	@ninja -C build/release -j $(JOBS) benchmarks orvanta
	@build/release/benchmarks
	@for journey in speeds checker_speed; do \
		build/release/orvanta --new-player --headless --data build/bench --journey content/journeys/staged/$$journey.lua; \
	done

fuzz: packages build/build.ninja
	@ninja -C build -j $(JOBS) fuzzer
	@mkdir -p build/corpus
	@build/fuzzer -max_total_time=$(SECONDS) -timeout=5 -detect_leaks=0 -close_fd_mask=3 -artifact_prefix=build/ build/corpus

oddities: packages build/build.ninja
	@ninja -C build -j $(JOBS) orvanta
	@EVERY=1 TOGETHER=60 PARTS=$(JOBS) SITUATION="$(or $(SITUATION),$(SITUATIONS))" scripts/journeys oddities

build/sanitize/build.ninja: | packages
	@cmake -S . -B build/sanitize -G Ninja -DCMAKE_BUILD_TYPE=SANITIZE >/dev/null

sanitize: packages build/sanitize/build.ninja
	@ninja -C build/sanitize -j $(JOBS) orvanta tests
	@cd build/sanitize && ctest -j $(JOBS) --output-on-failure --no-tests=error
	@ORVANTA_PROGRAM=build/sanitize/orvanta scripts/journeys

sanitize-some: packages build/sanitize/build.ninja
	@ninja -C build/sanitize -j $(JOBS) orvanta
	@ORVANTA_PROGRAM=build/sanitize/orvanta scripts/journeys $(FAR_REACHING)

format: packages
	@git ls-files '*.h' '*.cpp' | xargs clang-format-16 -i

style: packages
	@git ls-files '*.h' '*.cpp' | xargs clang-format-16 --dry-run --Werror

headers: build
	@scripts/heavy_headers.py build
