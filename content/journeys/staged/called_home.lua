-- situation: explorer
-- The rules change while he looks at the asteroids. After an hour the server calls him home to take them, but not while he
-- defends a base.
-- cannot bear anything: he fights at a certain minute
local function change_longest_name(from, to)
    local entry = '"asteroid_rename_max_chars": '
    edit("config/game.json", entry .. from, entry .. to)
    rest(3) -- The server looks for it in our time.
end

wait_for_map()
fly_out()
change_longest_name(16, 17)
local changed = now()
while now() - changed < 3300 do -- On a slow machine the way to the asteroid takes minutes, too.
    pass(150)
    tap_at(1, 1) -- Whoever does nothing for long must start again.
end
local before, besieged = session(), asteroid(500212)
look_at_cell(-12, -9)
press_on_asteroid(besieged)
wait_until("the waves", function()
    if sees("UIFormDialogs") and story_waits() then go_on_with_story() end
    return battle_stage() == "running"
end)
pass(changed + 3800 - now())
rest(3)
expect("the session in which he defends", session(), before)
finish_battle()
go_home()
expect("the mission that he has won", world("map", besieged, "mission_code"), 6022)
change_longest_name(17, 16)
