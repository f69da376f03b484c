-- situation: camp
-- The rules change while somebody plays. His line garbles them, so he goes on with the ones he has; the next session
-- brings the new ones.
local function longest_name() return constant("asteroid_rename_max_chars") end
wait_for_map()
command("move", 2, { x = -14, y = 12 })
wait_until_sent()
expect("the longest name", longest_name(), "16")
announce("Can't download")
announce("Failed to load main config")
faults('{"Checksum": 1000}')
edit("config/game.json", '"asteroid_rename_max_chars": 16', '"asteroid_rename_max_chars": 24')
wait_for_object("UIFormPreloader")
wait_for_map()
expect("the longest name", longest_name(), "16")
local before = session()
command("move", 2, { x = -13, y = 12 })
wait_until_sent()
rest(3)
expect("the session", session(), before)
faults('{"Checksum": 1}')
restart()
expect("the longest name", longest_name(), "24")
expect("the collector's place", world("map", "2", "x"), -13)

-- A new unit comes into the game, and a script gives it to those who have begun before.
announce("unit_1250") -- It has no name yet.
edit("config/roster/units.json", '"1100": {', '"1250": { "like": "unit", "factory_pos": 99 }, "1100": {')
edit("config/game.json", '"asteroid_rename_max_chars": 24', '"asteroid_rename_max_chars": 25')
wait_until("the new unit", function() return constant("asteroid_rename_max_chars") == "25" end)
restart()
command("add_units_upgrade", 1)
wait_until_sent()
expect("the new unit", world("user", "upgrades", "1250"), 1251)
