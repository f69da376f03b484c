-- How many frames a second the machine draws, over the base and in a battle. It needs a display, and judges nothing.
local function tell_frames(what, count)
    local begin, work = seconds(), work_seconds()
    for _ = 1, count do coroutine.yield() end
    local took = seconds() - begin
    tell(("%s: %.1f frames a second, %.1f ms of the main thread in each"):format(what, count / took,
        (work_seconds() - work) * 1000 / count))
end

wait_for_map()
pass(14) -- The camera has come to rest.
settle()
tell_frames("the base", 200)
if run_command("scan", 0, { pvp = 1 }) == "" then -- A new player has no army.
    wait_for_battle("ready", 300)
    deploy_army(-22)
    pass(8)
    settle()
    tell_frames("a full battle", 200)
end
