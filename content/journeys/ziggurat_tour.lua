-- situation: unseen_ziggurat
-- The engineer shows how a zerg is grown and fed. What it eats meanwhile is not the player's.
local cells, food, build = "UIFormSelectRuzoz/#Cell/#Button", "UIFormZergFeeding/#Food/#Button",
    "UIFormZergUnitInfoPanel/#Build"
local places = { [7] = 1, [10] = 2, [13] = 3, [16] = 0 } -- of the units that a lesson wants
local chosenIn

local function saved(step) return world("client_values", "zikkurat_tutorial", step) end

local function lesson()
    for step = 1, 19 do
        if saved(tostring(step)) ~= 2 then return step end
    end
end

local function feed(step)
    if chosenIn ~= step then
        chosenIn = step
        if story_waits() then go_on_with_story() end
        pass(1)
        rest(0.5)
        wait_for_object(food) -- Its list is filled anew with every lesson.
        local first = place_of(food)
        tap_spot(first.x + 122 * places[step], first.y)
        pass(0.5)
    end
    tap_spot(580, 330)
end

fly_to_hive()
tap_place("altar")
tap("zikkurat_zikkurat")
wait_for_object("UIFormSelectRuzoz", 30)
pass(2)
rest(1)
wait_until("the end of the lessons", function()
    local step = lesson()
    if step == 2 then tap(cells)
    elseif step == 3 then tap("UIFormSelectRuzoz/#Zerg/#Button")
    elseif step == 4 and sees(build) then tap(build)
    elseif places[step] then feed(step)
    elseif story_waits() then go_on_with_story() end
    pass(0.6)
    rest(0.1)
    return saved("state") == 2
end, 300)
picture("taught")
expect("what the zerg has eaten", world("ruzoz_cells", 1, "housing"), 0)
