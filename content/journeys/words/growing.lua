-- Growing up from the first minute. Goods come by letters and time goes by, but nothing is set: what a player needs here,
-- every player can have.

function rule(section, code, key) return read_rule(section, tostring(code), key) end
local function number(section, code, key) return math.tointeger(tonumber(rule(section, code, key))) or 0 end

-- "minerals 500, box supply_box 2": rewards as rewards.lua knows them.
function receive(rewards)
    tell_and_wait("/practice/parcel", rewards)
    command("reload_inbox", 0, {})
    wait_until("the parcel", function() return take_letters("take_rewards") > 0 end)
end

-- So much later he plays again.
function be_away(seconds)
    wait_until_sent()
    tell_and_wait("/practice/clock", tostring(seconds))
    is_interrupted = true -- Raiders may have come, and their report lies over the base.
    restart()
    wait_for_base()
end

function center_level() return world("user", "upgrades", 40100) - 40100 end

-- The first with this code; nil when there is none.
function object_with(code)
    for id = 1, new_id() - 1 do
        if world("map", id, "code") == code then return id end
    end
end

local building, producing, broken = 1, 3, 4
local function is_busy(id)
    local state = world("map", id, "state")
    return state == building or state == producing or state == broken
end

-- Its work ends at once, for deduvas.
function hurry(id)
    if is_busy(id) then command("finish_now", id) end
    if is_busy(id) then finish(id) end
end

-- A map object's place is the cell in its middle. The nearest free square to the center is taken.
local function find_place(width)
    local taken = {}
    for id = 1, new_id() - 1 do
        local code = world("map", id, "code")
        local size = code > 0 and number("items", code, "Width") or 0
        local left, low = world("map", id, "x") - size // 2, world("map", id, "y") - size // 2
        for x = left, left + size - 1 do
            for y = low, low + size - 1 do taken[x * 1000 + y] = true end
        end
    end
    local function is_free(left, low)
        for x = left, left + width - 1 do
            for y = low, low + width - 1 do
                if taken[x * 1000 + y] then return false end
            end
        end
        return true
    end
    for ring = 0, 18 do
        for x = -ring, ring do
            for y = -ring, ring do
                local is_on_ring = math.max(math.abs(x), math.abs(y)) == ring
                if is_on_ring and is_free(x, y) then return x + width // 2, y + width // 2 end
            end
        end
    end
    error("the base has no room for a building of " .. width .. " cells", 0)
end

-- One more of a class. Decorations have a single level, whose code is the class.
function build_one(class)
    local code = rule("items", class + 1, "class_id") == tostring(class) and class + 1 or class
    hurry(build(code, find_place(number("items", code, "Width"))))
end

-- These come in a way of their own: factories and the ship from their ruins, labs and the Aurora from their foundations.
local special = { ["50100"] = true, ["50200"] = true, ["90100"] = true, ["90300"] = true, ["32100"] = true }

-- He is content with some of the walls.
local function build_what_stands_on_cells(center)
    for class in read_rule_keys("items", tostring(center)):gmatch("%d+") do
        local is_offered = rule("items", class + 1, "ShopCategory") ~= "" or rule("items", class, "ShopCategory") ~= ""
        if is_offered and not special[class] then
            local allowed = math.min(number("items", center, class), 10)
            for _ = world("user", "buildings", class) + 1, allowed do build_one(math.tointeger(tonumber(class))) end
        end
    end
end

local function repair_all(ruin, most)
    for _ = 1, most do
        local id = object_with(ruin)
        if not id then return end
        local next = new_id()
        command("repair", id)
        hurry(next)
    end
end

-- A statue is sculpted, and placed on the base.
function put_up_statue(code)
    local laboratory, width = object_of(75100), number("items", code, "Width")
    command("create", laboratory, { statue_code = code })
    hurry(laboratory)
    local x, y = find_place(width)
    command("deploy", laboratory, { x = x, y = y, new_id = new_id() })
end

function upgrade(id)
    command("upgrade", id)
    hurry(id)
end

-- All that his center allows and that he lacks
function build_what_is_allowed()
    local center = world("user", "upgrades", 40100)
    build_what_stands_on_cells(center)
    repair_all(60201, number("items", center, "50100") - world("user", "buildings", 50100))
    if number("items", center, "90100") > 0 then repair_all(90201, 1) end
    for _, foundation in ipairs({ 50200, 90300 }) do
        for _ = world("user", "buildings", foundation) + 1, number("items", center, tostring(foundation)) do
            upgrade(object_with(foundation))
        end
    end
    if number("items", center, "32100") > world("galactic_port", "data", "built") then command("build_galactic_port", 0, {}) end
end

-- Each of these goes up as far as his center allows.
function upgrade_what_is_allowed(...)
    for _, class in ipairs({ ... }) do
        for id = 1, new_id() - 1 do
            local is_site = class == 51100 and world("map", id, "factory_id") == 0 -- of a factory to come
            while class_of(world("map", id, "code")) == class and not is_site do
                local better = rule("items", world("map", id, "code"), "UpgradeTo")
                if better == "" or number("items", better, "CommandCenterLevel") > center_level() then break end
                upgrade(id)
            end
        end
    end
end

-- The black hole leads to a sky of its own. Both are left by a button home.
local skies = { "UIFormCampaignAsteroidsButtons/#HomeButton", "UIFormRuzozCampaignAsteroidsButtons/#HomeButton" }

local function wait_for_sky()
    wait_until("the sky", function() return sees(skies[1]) or sees(skies[2]) end)
    pass(3)
    rest(0.5) -- Forms fade by our own clock.
end

function fly_through_hole()
    look_at_cell(31, -17)
    pass(2)
    try_for(skies[2], "the black hole", function() tap_cell(29, -15) end, 5)
    wait_for_sky()
end

function leave_sky()
    tap(sees(skies[1]) and skies[1] or skies[2])
    wait_for_object("UIFormBattleButton/#Button")
end

local function next_mission(id)
    local won = world("map", id, "mission_code")
    return won > 0 and won + 1 or number("items", world("map", id, "code"), "first_mission")
end

-- Everybody lands along the edge with this y, if he attacks. Who has lost them all but could still cast something has to
-- end his battle himself.
function fight(y)
    wait_until("the battle", function()
        if story_waits() then go_on_with_story() end
        if not y then return battle_stage() == "running" end
        return battle_stage() == "ready" and sees("UIFormDeployUnits")
    end)
    settle(10)
    if y then deploy_army(y) end
    set_frame_rate(8) -- A battle is as true with few frames, and sooner over.
    local known, frames = "", 0
    while battle_stage() ~= "over" do
        coroutine.yield()
        frames = frames + 1
        if frames % 160 == 0 then
            local log = battle_log()
            if log == known then surrender() end
            known = log
        end
    end
    finish_battle()
    set_frame_rate(30)
end

-- He fights its next mission, and is in that sky again.
function fight_for(code)
    local id = asteroid(code)
    local mission, state = next_mission(id), world("map", id, "state")
    look_at_object(id)
    press_on_asteroid(id)
    fight(rule("campaign_missions", mission, "mission_type") ~= "defence" and -20 or nil)
    go_home()
    wait_until_sent()
    wait_for_sky()
    local is_won = next_mission(id) ~= mission or world("map", id, "state") ~= state
    expect("whether the mission " .. mission .. " is won", is_won, true)
end

-- The factories fill up with these classes, so much of the room that is left for each.
function train(shares)
    for _, share in ipairs(shares) do
        local class, part = share[1], share[2]
        local size = number("units", world("user", "upgrades", class), "HousingSpace")
        for id = 1, new_id() - 1 do
            if class_of(world("map", id, "code")) == 50100 then
                local room = world("map", id, "limit") - world("factory_units", id, "total") - world("map", id, "line")
                local count = math.floor(room * part / size)
                for _ = 1, count do command("order", id, { unit_class_id = class }) end
                if count > 0 then command("finish_production_now", id) end
            end
        end
    end
end

-- The laboratory raises the class as far as it can.
function research(class)
    local laboratory = object_of(70100)
    while true do
        local better = rule("units", world("user", "upgrades", class), "UpgradeTo")
        local level = world("map", laboratory, "code") - 70100
        if better == "" or number("units", better, "ResearchLevel") > level then return end
        command("upgrade_unit", laboratory, { unit_class_id = class })
        hurry(laboratory)
    end
end

-- What the situations put into the world, and which of it this player has had so far

local places = {}
for line in places_of_situations():gmatch("[^\n]+") do places[line] = false end

local function has_come_by(line)
    local object, state = line:match(" map (%d+) (%d+)$")
    if object then
        local id = object_with(math.tointeger(object))
        return id and (state == "0" or world("map", id, "state") == math.tointeger(state))
    end
    local class = line:match(" base (%d+)$")
    if class then return world("user", "buildings", class) > 0 end
    local section, name, key = line:match(" ([^/]+)/([^/]+)/([^/]+)$")
    return world(section, name, key) ~= 0
end

function remember()
    for line, is_reached in pairs(places) do places[line] = is_reached or has_come_by(line) end
end

function unreached()
    local lines = {}
    for line, is_reached in pairs(places) do
        if not is_reached then table.insert(lines, line) end
    end
    table.sort(lines)
    return lines
end
