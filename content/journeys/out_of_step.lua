-- situation: camp
-- A client whose world is not the server's is refused, and comes back with the true one.
announce("changes_does_not_match")
announce("Cancel while load particle") -- His base may still load when he is refused.
wait_for_home()
pretend("user", "resources", "uranium", 9999)
command("order", 6, { unit_class_id = 100 })
wait_until("the true world", function() return is_home() and world("user", "resources", "uranium") == 750 end)
command("order", 6, { unit_class_id = 100 })
wait_until_sent()
expect("uranium", world("user", "resources", "uranium"), 740)
