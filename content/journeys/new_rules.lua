-- The rules change while somebody plays. He loads them and goes on in the same base.
wait_for_home()
command("move", 2, { x = 10, y = 18 })
wait_until_sent()
expect("the longest name", constant("asteroid_rename_max_chars"), "16")
edit("config/game.json", '"asteroid_rename_max_chars": 16', '"asteroid_rename_max_chars": 24')
wait_until("the new rules", function() return constant("asteroid_rename_max_chars") == "24" end)
wait_for_home()
expect("the collector's place", world("map", "2", "x"), 10)
