-- situation: explorer
-- A new session begins while he looks at the result of a mission, in the midst of a fight, and while he looks at the result
-- of an attack. What he has seen by then is won and lost all the same.
-- cannot bear attacks: it counts what they bring
-- cannot bear levels: each brings goods
-- cannot bear gifts: it counts what his squad has given him
-- cannot bear orders: it counts his units
is_interrupted = true -- The fights may bring a level of the season, whose poster comes when it will.
wait_for_map()
fly_out()
press_on_asteroid(asteroid(500003))
wait_for_battle("ready")
compare_interrupted_battle(-22)

-- The log marks who is no soldier of his by a letter after the number.
local function has_lost_soldier()
    local log, place = battle_log(), 0
    repeat
        place = log:find("/De/", place + 1, true)
        if place and log:sub(place - 20, place - 1):find("%di%d+:%d+$") then return true end
    until not place
end
scan("Kestrel")
for place, class in ipairs({ 100, 200, 400 }) do -- The whole army might lose nobody.
    expect("the deploy of a " .. class, try_deploy(class, place, -22), true)
end
wait_until("a loss", has_lost_soldier, 100)
local owned = units_owned()
restart()
wait_for_map()
expect("whether he lacks who has fallen", units_owned() < owned, true)
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")

scan("Kestrel")
compare_interrupted_battle(-22)
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")
