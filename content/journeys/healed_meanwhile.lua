-- situation: outpost
-- His hero still heals when he looks for an opponent, and joins him against the next one.
-- cannot bear hurry: it waits for the hero
wait_for_map()
local pad = object_of(46200)
local function has_hero() return army_in_battle():find("6000", 1, true) ~= nil end
look_for_opponent()
expect("whether the hero lands", try_deploy(6000, 0, -17), true)
wait_for_battle("over", 300)
finish_battle()
go_home()
local ready = world("map", pad, "at")
pass(ready - now() - 15)
look_for_opponent()
expect("the hero before he is ready", has_hero(), false)
pass(ready - now() + 1)
tap("UIFormBattleButtons/#ScanButton")
wait_for_battle("none")
wait_for_battle("ready")
expect("the hero in the next army", has_hero(), true)
