-- situation: veteran
-- Whatever is paid for brings something: the card of each level says what, and no item is used in vain.
-- cannot bear anything: it compares what stands there
wait_for_base()
command("find_items", 0, {})
wait_until_sent()

local findings = {}
local function expect_gain(what, has_gain)
    if has_gain then return end
    findings[#findings + 1] = what
    tell(what .. " brings nothing")
end

local function number(section, code, key) return math.tointeger(tonumber(rule(section, code, key))) or 0 end
local function levels(section) return levels_of(section):gmatch("%d+") end

-- For a moment the world holds other values: { section, object, key, value }
local function supposing(values, look)
    local before = {}
    for place, value in ipairs(values) do
        before[place] = world(value[1], value[2], value[3])
        pretend(value[1], tostring(value[2]), tostring(value[3]), value[4])
    end
    local result = look()
    for place = #values, 1, -1 do
        local value = values[place]
        pretend(value[1], tostring(value[2]), tostring(value[3]), before[place])
    end
    return result
end

local ids = {} -- the first object of each class, and the pad of each class of heroes
for id = 1, new_id() - 1 do
    local class, hero = class_of(world("map", id, "code")), world("map", id, "hero_id")
    if class ~= 0 then ids[class] = ids[class] or id end
    if hero ~= 0 then ids[number("heroes", world("heroes", hero, "code"), "class_id")] = id end
end
local center, laboratory, ship = ids[40100], ids[70100], ids[90100]

local function open_card(id)
    open_building_card(id, false)
    wait_for_object(card)
    wait_frames(5)
end

-- Levels

local green = "#8CEB62" -- So are values that become better.
local function has_gain(rows) return rows:find(" more", 1, true) or rows:find(green, 1, true) end

-- Some things are as strong as what they release, and that has a card of its own.
local function has_gain_behind(open)
    close_card()
    open()
    tap(card .. "/#UnderFieldsInfoButton")
    wait_until("the second card", function() return sees(card) and hindrance(card .. "/#Close") == "" end)
    wait_frames(10)
    local rows = rows_of_card()
    close_card()
    close_card()
    open_card(ids[10100])
    return has_gain(rows)
end

-- What a level of the hive's laboratory unlocks is news only for who has not reached it by other levels.
local young_hive = {}
for class in pairs(ids) do
    if rule("items", class + 1, "zerg_base") == "True" then
        young_hive[#young_hive + 1] = { "user", "upgrades", class, class + 1 }
    end
end
open_card(ids[10100])
for code in levels("items") do
    local class = number("items", code, "class_id")
    local id = ids[class]
    if id then
        local own, is_in_hive = world("map", id, "code"), rule("items", code, "zerg_base") == "True"
        pretend_code(id, tonumber(code))
        local rows = supposing(is_in_hive and young_hive or {}, function()
            fill_card(id, 0, false, false)
            if is_in_hive then settle(5) end -- These contents are loaded.
            return rows_of_card()
        end)
        local has_button = sees(card .. "/#UnderFieldsInfoButton")
        expect_gain("The level after " .. code, has_gain(rows) or has_button and
            has_gain_behind(function() open_building_card(id, true) end))
        pretend_code(id, own)
    else -- It is part of something else, or belongs to no player.
        expect("where the shop sells " .. class .. ", which stands nowhere", rule("items", class + 1, "ShopCategory"), "")
    end
end
for code in levels("units") do
    local rows = fill_card(laboratory, tonumber(code), false, false)
    local has_button = sees(card .. "/#UnderFieldsInfoButton")
    expect_gain("The level after " .. code, has_gain(rows) or has_button and
        has_gain_behind(function() open_unit_card(tonumber(code), laboratory) end))
end
for code in levels("heroes") do
    local pad = ids[number("heroes", code, "class_id")]
    expect_gain("The level after " .. code, has_gain(supposing(
        { { "heroes", world("map", pad, "hero_id"), "code", tonumber(code) } },
        function() return fill_card(pad, 0, false, false) end)))
end
local cannon = 42001
while number("items", cannon, "UpgradeTo") > 0 do
    expect_gain("The cannon after " .. cannon, has_gain(supposing({ { "map", center, "cc_cannon", cannon } },
        function() return fill_card(center, 0, false, true) end)))
    cannon = cannon + 1
end
close_card()

-- A drone fights as a part of its hero.
local hero = world("map", ids[6000], "hero_id")
for class in ask_script("zo.getHeroDronesModel", "{}"):gmatch('"ClassId":(%d+)') do
    local function values(code)
        local drone = { "heroes", hero, "connected_drone", tonumber(class) }
        return supposing({ { "user", "upgrades", class, code }, drone }, function() return battle_values(true) end)
    end
    local code = class + 1
    while number("units", code, "UpgradeTo") > 0 do
        expect_gain("The drone after " .. code, values(code) ~= values(code + 1))
        code = code + 1
    end
end

-- Skins and modules

local function rows_of_ship(class, perk) -- A ship's skin changes one of the perks.
    return supposing({ { "map", ship, "skin", class }, { "cards", class, "map_id", ship } }, function()
        return fill_card(ship, world("user", "upgrades", perk), true, false)
    end)
end
for code in levels("cards") do
    local class, kind = number("cards", code, "class_id"), rule("cards", code, "type")
    local function with(level, look)
        return supposing({ { "cards", class, "code", level }, { "cards", class, "activated", 1 } }, look)
    end
    if kind == "module" then
        local question = ('{"moduleCode": %s, "canApply": false}'):format(code)
        local answer = with(tonumber(code), function() return ask_script("zo.getModuleInfo", question) end)
        expect_gain("The card after " .. code, answer:find("#G+", 1, true))
    else
        open_card(kind == "hero" and ids[number("cards", code, "hero_class_id")] or ship)
        local function rows()
            return kind == "hero" and try_skin(class) or rows_of_ship(class, rule("cards", code, "perk_class_id"))
        end
        expect_gain("The card after " .. code, with(tonumber(code), rows) ~= with(code + 1, rows))
        close_card()
    end
end

-- Items: everything is at rest, at work or worn out, and has its first level, its present one or the last. With
-- the last levels his storages are full, too.

local function at_end(section, code, key)
    while number(section, code, key) > 0 do code = number(section, code, key) end
    return code
end
local function army_at(key)
    local values = {}
    for class in keys_of_world("user", "upgrades"):gmatch("%d+") do
        local code = world("user", "upgrades", class)
        if rule("units", code, "code") ~= "" then
            values[#values + 1] = { "user", "upgrades", class, at_end("units", code, key) }
        end
    end
    for code in keys_of_world("army", ""):gmatch("%d+") do
        local count = world("army", code, "count")
        if count > 0 then
            values[#values + 1] = { "army", code, "count", 0 }
            values[#values + 1] = { "army", at_end("units", tonumber(code), key), "count", count }
        end
    end
    for id in keys_of_world("heroes", ""):gmatch("%d+") do
        values[#values + 1] = { "heroes", id, "code", at_end("heroes", world("heroes", id, "code"), key) }
    end
    return values
end

local objects, items, uses = {}, {}, {}
for class, id in pairs(ids) do
    if class_of(world("map", id, "code")) == class then objects[#objects + 1] = id end
end
for item in keys_of_world("inventory_general", ""):gmatch("%d+") do
    if rule("inventory", item, "use_button_visible") == "True" then items[#items + 1] = item end
end

local function try_items(when)
    for _, item in ipairs(items) do
        local is_for_all = rule("inventory", item, "cc_action") == "True"
        for _, id in ipairs(is_for_all and { 0 } or objects) do
            local effect, target = effect_of(tonumber(item), id, 100), id > 0 and world("map", id, "code") or "all"
            if effect ~= "refused" then
                uses[item] = true
                expect_gain(("The item %s, used on %s %s,"):format(item, target, when), effect ~= "")
            end
        end
    end
end
for state, when in ipairs({ "under construction", "at rest", "at work", "worn out" }) do
    for level, key in pairs({ first = "UpgradeFrom", present = "", last = "UpgradeTo" }) do
        local values = army_at(key)
        for _, id in ipairs(objects) do
            values[#values + 1] = { "map", id, "state", state }
            values[#values + 1] = { "map", id, "at", when == "at rest" and 0 or now() + 7200 }
        end
        for _, resource in ipairs(level == "last" and { "minerals", "uranium", "gold_ore" } or {}) do
            values[#values + 1] = { "user", "resources", resource, world("user", "limits", resource) }
        end
        supposing(values, function() try_items(when .. " with the " .. level .. " levels") end)
        coroutine.yield()
    end
end
for _, item in ipairs(items) do expect("the use of the item " .. item, uses[item], true) end
if #findings > 0 then error(#findings .. " things are paid for in vain", 0) end
