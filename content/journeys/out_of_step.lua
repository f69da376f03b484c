-- A client whose world is not the server's is refused, and comes back with the true one.
wait_for_home()
pretend("user", "resources", "minerals", 9999)
command("order", 6, { unit_class_id = 1000 })
wait_until("the true world", function() return is_home() and world("user", "resources", "minerals") == 750 end)
command("order", 6, { unit_class_id = 1000 })
wait_until_sent()
expect("minerals", world("user", "resources", "minerals"), 725)
