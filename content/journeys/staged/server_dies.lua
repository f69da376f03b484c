-- situation: camp
-- Played while the server is killed and comes back, also while the game is in the background: every unit that was
-- ordered is paid once, and moves go on.
announce_bad_line()
wait_for_map()
local function wait_for_calm() -- a player who is told that the connection is lost presses "Reload"
    local calm, till = 0, seconds() + 4
    while calm < 10 do -- a new world is not on the screen at once
        if is_home() and is_sent() then calm = calm + 1 else calm = 0 end
        if seconds() > till then
            begin_restart()
            till = seconds() + 4
        end
        coroutine.yield()
    end
end
local ordered, till = 0, seconds() + 6
tell("playing")
while seconds() < till do
    command("order", 6, { unit_class_id = 100 })
    ordered = ordered + 1
    for _ = 1, 10 do
        run_command("move", 2, { x = -12 + (world("map", "2", "x") + 13) % 20, y = 12 })
        rest(0.03)
    end
    leave()
    rest(0.2)
    come_back()
    wait_for_calm()
end
expect("uranium", world("user", "resources", "uranium"), 750 - 10 * ordered)
