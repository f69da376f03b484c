-- situation: veteran
-- Whatever a player does in a battle, and however fast his frames come, the checker fights the same one. Another seed is
-- another player: to look for faults, let many of them play.
math.randomseed(124)
local random = math.random

local function edge_cell()
    local x, y = random(-21, 21), random(2) == 1 and -22 or 22
    if random(2) == 1 then return x, y end
    return y, x
end

local function act(classes)
    local deed, heroes = random(10), { 6000, 6100, 6200, 6300, 9200 }
    if deed <= 5 and #classes > 0 then
        try_deploy(table.remove(classes, random(#classes)), edge_cell())
    elseif deed == 6 then
        try_deploy(1900 + 100 * random(9), random(-12, 12), random(-12, 12))
    elseif deed == 7 then
        try_deploy(heroes[random(#heroes)], 0, 0) -- The ability of one who has landed
    elseif deed == 8 then
        try_focus(random(-16, 16), random(-16, 16))
    elseif deed == 9 then
        try_order(heroes[random(#heroes)], random(-16, 16), random(-16, 16))
    elseif random(4) == 1 then
        try_deploy_zerg(random(6), edge_cell())
    elseif random(4) == 1 then
        try_deploy(45200, edge_cell()) -- The squad's gifts
    else
        pass(random() * 2)
    end
end

wait_for_map()
for _, name in ipairs({ "Thorne", "Quill" }) do
    scan(name)
    local classes = {}
    for class in army_in_battle():gmatch("%d+") do table.insert(classes, tonumber(class)) end
    set_frame_rate(random(12, 90))
    for _ = 1, 150 do
        if battle_stage() == "over" then break end
        act(classes)
        coroutine.yield()
    end
    finish_battle()
    set_frame_rate(30)
    wait_for_checker()
    expect("the verdict on the battle with " .. name, last_raid("is_checked"), "True")
    go_home()
    pass(1800) -- Until his heroes have healed, he may have nobody to land.
end
