-- situation: camp
-- The rules change while somebody plays. He loads them, the second time whole, and goes on in the same base.
wait_for_map()
command("move", 2, { x = -14, y = 12 })
wait_until_sent()
expect("the longest name", constant("asteroid_rename_max_chars"), "16")
announce("UnGzip returned")
announce("Failed to load main config")
faults('{"Checksum": 1}')
edit("config/game.json", '"asteroid_rename_max_chars": 16', '"asteroid_rename_max_chars": 24')
wait_until("the new rules", function() return constant("asteroid_rename_max_chars") == "24" end)
wait_for_map()
expect("the collector's place", world("map", "2", "x"), -14)

-- A new unit comes into the game, and a script gives it to those who have begun before.
announce("unit_1250") -- It has no name yet.
edit("config/roster/units.json", '"1100": {', '"1250": { "like": "unit", "factory_pos": 99 }, "1100": {')
edit("config/game.json", '"asteroid_rename_max_chars": 24', '"asteroid_rename_max_chars": 25')
wait_until("the new unit", function() return constant("asteroid_rename_max_chars") == "25" end)
restart()
command("add_units_upgrade", 1)
wait_until_sent()
expect("the new unit", world("user", "upgrades", "1250"), 1251)
