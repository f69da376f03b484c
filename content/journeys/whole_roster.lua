-- situation: muster
-- Every class fights on both sides, at a base with every tower and trap. The same battle gives the same log again.
local function fight(seed)
    scan("Thorne")
    local before = effects_in_use()
    muster_whole_roster(seed)
    wait_until("the battle's end", function() return log_of_muster() ~= "" end, 400)
    pass(1)
    wait_for_battle("over", 400)
    expect_quiet_battlefield(before)
    go_home()
    return log_of_muster()
end

announce("Not prewarmed") -- The muster is in nobody's army.
announce("00.shot") -- Spaceports are mute otherwise.
wait_for_map()
local first, second = fight(1), fight(1)
local entries = second:gmatch("[^;]+")
for entry in first:gmatch("[^;]+") do expect("an entry of the second log", entries(), entry) end
expect("the length of the second log", #second, #first)
expect("a log of a real fight", #first > 100000, true)
