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

-- From the tap until the form is there, when it has been open before, and what comes to it afterwards.
local function tell_second_opening(form, button)
    local cost, worst
    for _ = 1, 2 do
        wait_for_object(button)
        settle()
        local before = work_seconds()
        tap(button)
        while not sees(form) do coroutine.yield() end
        cost, worst = (work_seconds() - before) * 1000, 0
        for _ = 1, 40 do
            before = work_seconds()
            coroutine.yield()
            worst = math.max(worst, (work_seconds() - before) * 1000)
        end
        go_back()
        wait_until_closed(form)
    end
    tell(("%s once more: %.1f ms of work, then %.1f in its longest frame"):format(form, cost, worst))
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
tell_second_opening("UIFormShop", "UIFormShopButton/Button")
tell_second_opening("UIFormArmyManagement", "UIFormUnitsLimit/Button")
tell_second_opening("UIFormSettings", "UIFormSettingsButton/Button")
tell_second_opening("UIFormTop", "UIFormRanksButton/#Button")
tell_second_opening("UIFormQuestControlManager", "UIFormTasksButton/#Button")
tell_second_opening("UIFormMVVMInbox", "UIFormInboxButton/#Button")
tell_second_opening("UIFormSquadControl", "UIFormSquadButton/SquadButton")
tell_second_opening("UIFormUserProfile", "ViewProfileBtn")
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
