-- situation: champion
-- Achievements of a group start and finish by themselves, when a number of the world allows it or time does.
wait_for_map()
local began = now()
local function group(key) return world("ach_groups", "hoarder", key) end
local function collect() command("collect", object_of(30300), {}) end
collect() -- The first one starts, and what the player has is enough for it.
wait_until("the first achievement", function() return group("active") == 1 or group("code") == 2 end)
if group("code") == 1 then -- On a slow machine it has seen the load that started it, and is over.
    pass(60)
    collect()
end
wait_until("the end of the first", function() return group("code") == 2 end)
local next_at = group("next_at")
expect("whether a pause follows", next_at >= began + 60, true)
pass(62)
wait_until("the second", function() return group("active") == 1 end)
expect("whether the second has waited for its time", group("till") - 3600 >= next_at, true)
wait_until_sent()
