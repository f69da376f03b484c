-- situation: settled
-- What his asteroid has mined reaches the spaceport, and from there his storages.
wait_for_home()
wait_for_map()
local port = object_of(31300)
command("collect_asteroid", asteroid(500002), { spaceport_id = port })
wait_until_sent()
expect("whether a load has come", world("map", port, "current_res") >= 400, true)
local load, minerals = world("map", port, "current_res"), world("user", "resources", "minerals")
command("collect", port, {})
wait_until_sent()
expect("his minerals", world("user", "resources", "minerals"), minerals + load)
