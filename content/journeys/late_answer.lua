-- situation: outpost
-- A command is repeated, and answered late. What the player orders meanwhile goes out as soon as that answer is there.
wait_for_map()
wait_until_sent()
faults('{"Unheard": 1, "Late": 1}')
command("save_val_to_model", 0, { obj = "journey", name = "round", val = 1 })
wait_until("the failed send", function() return failed_sends() == 1 end)
rest(1)
command("scan", 0, { pvp = 1, force_name = "Kestrel" })
wait_for_battle("ready", 30)
