-- situation: veteran
-- What the game's own code costs, without the driver. `make bench` plays this; it judges nothing.
local function tell_frames(what, count)
    local costs, sum = {}, 0
    for frame = 1, count do
        local before = work_seconds()
        coroutine.yield()
        costs[frame] = (work_seconds() - before) * 1000
        sum = sum + costs[frame]
    end
    table.sort(costs)
    tell(("%s: %.2f ms a frame, %.2f for the worst of a hundred"):format(what, sum / count, costs[count * 99 // 100]))
end

local function tell_work(what, action)
    local before = work_seconds()
    action()
    tell(("%s: %.2f s of work"):format(what, work_seconds() - before))
end

local function skirmish()
    scan()
    deploy_army(-22, 2)
    pass(5)
    surrender()
    finish_battle()
    go_home()
end

wait_for_map()
pass(10)
tell_frames("the veteran's base", 500)
tell_work("to the opponent's base", scan)
deploy_army(-22)
pass(5)
tell_frames("a full battle", 500)
finish_battle()
tell_work("the way home", go_home)

forget_log()
local used = {}
for battle = 2, 50 do
    skirmish()
    collectgarbage()
    used[battle] = kilobytes()
end
tell(("memory: %d kB after 5 battles, %d kB after 50"):format(used[5], used[50]))
