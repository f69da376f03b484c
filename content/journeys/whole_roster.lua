-- situation: muster
-- Every class fights on both sides, at a base with every tower and trap. The same battle gives the same log again, with
-- other frames and without models, as the checker has none.
local function fight(seed, has_models)
    scan("Thorne")
    local before = effects_in_use()
    muster_whole_roster(seed)
    wait_until("the battle's end", function()
        if not has_models then hide_models() end
        return log_of_muster() ~= ""
    end, 400)
    pass(1)
    wait_for_battle("over", 400)
    expect_quiet_battlefield(before)
    go_home()
    return log_of_muster()
end

announce("Not prewarmed") -- The muster is in nobody's army.
announce("00.shot") -- Spaceports are mute otherwise.
wait_for_map()
local first = fight(1, true)
set_frame_rate(7)
local second = fight(1, false)
local entries = second:gmatch("[^;]+")
for entry in first:gmatch("[^;]+") do expect("an entry of the second log", entries(), entry) end
expect("the length of the second log", #second, #first)
expect("a log of a real fight", #first > 100000, true)
