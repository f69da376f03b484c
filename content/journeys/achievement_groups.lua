-- situation: champion
-- Achievements of a group start and finish by themselves, when a number of the world allows it or time does.
wait_for_map()
local function group(key) return world("ach_groups", "hoarder", key) end
local function collect() command("collect", object_of(30300), {}) end
collect() -- The first one starts, and what the player has is enough for it.
wait_until("the first achievement", function() return group("active") == 1 end)
pass(60)
collect()
wait_until("the end of the first", function() return group("code") == 2 end)
expect("whether the second waits", group("active"), 0)
pass(62)
wait_until("the second", function() return group("active") == 1 end)
wait_until_sent()
