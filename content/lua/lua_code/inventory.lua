-- The items of the inventory: when one may be used, and what it does.

local hour, building, ready, working, broken = 3600, 1, 2, 3, 4

local function owned(code) return world.get("inventory_general", code, "count") end
local function activeTill(code) return world.get("inventory_general", "active", code) end
local function itemOf(id) return record("items", world.get("map", id, "code")) or {} end

local function objects(word, state, also)
    return function(id)
        return (not word or is(itemOf(id), word)) and (not state or world.get("map", id, "state") == state)
            and (not also or also(itemOf(id)))
    end
end

-- A cannon of the command center is built while the center itself works on.
local function isBeingBuilt(id)
    local state = world.get("map", id, "state")
    return state == building or state == working and is(itemOf(id), "cc_cannon")
end

local function endWork(id, command) world.set("map", id, "at", command.at) end
local function shorten(id, command)
    world.set("map", id, "at", math.max(world.get("map", id, "at") - hour, command.at))
end
-- What comes one after the other is all made that would have been ready in this hour.
local function shortenQueue(id) world.add("map", id, "at", -hour) end
local function boost(id, command, item)
    local from, till = world.get("map", id, "boost_from"), world.get("map", id, "boost_till")
    beginBoost(id, till > command.at and from or command.at, math.max(till, command.at) + item.active_length)
end

-- Boosts of the army and of heroes are for those who have a level above theirs.
local function whyNoArmyRises()
    local refusal = "finc_army_nothing_to_boost"
    for _, code in ipairs(model_get_keys("army", "")) do
        if world.get("army", code, "count") > 0 then
            if risesWithDrums(record("units", math.tointeger(code))) then return end
            refusal = "inventory_army_at_top"
        end
    end
    return refusal
end

local function heroRises(id)
    return is(itemOf(id), "heroplace")
        and (record("heroes", world.get("heroes", world.get("map", id, "hero_id"), "code")) or {}).UpgradeTo
end

-- Who learns or heals would spend the hour at home.
local function whyNoHeroes()
    local isThere, rises = false, false
    for _, id in ipairs(model_get_keys("map", "")) do
        if heroRises(id) and world.get("map", id, "state") == ready then return end
        isThere, rises = isThere or is(itemOf(id), "heroplace"), rises or heroRises(id)
    end
    return rises and "inventory_no_hero_ready" or not isThere and "finc_no_heroes_found"
end

local function boostHero(id, command, item)
    world.update("heroes", world.get("map", id, "hero_id"),
                 { boost_till = command.at + item.active_length, inv_code = item.code })
end

-- It runs the usual rule with enough of everything, gives back what that has taken, and ends the work.
local function freeOfCharge(rule)
    return function(id, command)
        local before = {}
        for resource in pairs(storageOf) do before[resource] = world.get("user", "resources", resource) end
        local refusal = rules[rule](nil, command)
        for _, resource in ipairs(sortedKeys(before)) do world.set("user", "resources", resource, before[resource]) end
        endWork(id, command)
        if refusal and not (refusal.code == "insufficient_resource" and before[refusal.name]) then return refusal end
        if world.get("user", "resources", "builders") < 0 then return pay("builders", 0) end
    end
end

local function fills(resource)
    return { lacks = function() return roomFor(resource) == 0 and "inventory_storages_full" end,
             once = function() giveReward(resource, nil, roomFor(resource)) end }
end
local function mines(ore) return function(item) return (item.Resource == "gold_ore") == ore end end

-- An effect works on the objects that `fits`: on all of them, or on the picked one for an item without "cc_action".
local effects = {
    finish_building = { fits = isBeingBuilt, each = endWork, none = "finc_no_build_items" },
    finish_unit_upgrade = { fits = objects("laboratory", working), each = endWork, none = "finc_no_upg_units" },
    finish_hero_upgrade = { fits = objects("heroplace", working), each = endWork, none = "finc_no_upg_heroes" },
    boost_army = { lacks = whyNoArmyRises, once = function(command, item)
        world.set("user", "resources", "army_boost", command.at + item.active_length)
    end },
    boost_hero_level = { lacks = whyNoHeroes, fits = heroRises, none = "finc_heroes_have_max_level", each = boostHero },
    boost_extractor = { fits = objects("collector", ready, mines(false)), each = boost },
    boost_ore_extractor = { fits = objects("collector", ready, mines(true)), each = boost },
    boost_factory = { fits = objects("new_factory", working), each = shortenQueue },
    boost_hero_regen = { fits = objects("heroplace", broken), each = endWork },
    boost_ship = { fits = objects(nil, working, function(item) return item.class_id == 90100 end),
                   each = shortenQueue },
    boost_builders = { fits = isBeingBuilt, each = shorten, none = "finc_no_build_items" },
    fill_mineral_storages = fills("minerals"),
    fill_uranium_storages = fills("uranium"),
    fill_gold_ore_storages = fills("gold_ore"),
    unit_upgrade = { fits = objects("laboratory", ready), each = freeOfCharge("research") },
    instant_upgrade = { fits = objects("upgradeable", ready, function(item) return item.UpgradeTo end),
                        each = freeOfCharge("upgrade") },
    instant_hero_upgrade = { fits = objects("heroplace", ready), each = freeOfCharge("upgradeHero") }
}

function zo.checkMapIdForAction(_, question) -- A factory is upgraded through its research center.
    if not is(itemOf(question.mapId), "new_factory") then return end
    for _, key in ipairs(model_get_keys("map", "")) do
        if world.get("map", key, "factory_id") == question.mapId and is(itemOf(key), "research_center") then
            return { MapId = math.tointeger(key) }
        end
    end
end

local function targets(item, picked)
    local fits, found = effects[item.action].fits, {}
    for _, id in ipairs(picked and not item.cc_action and { picked } or model_get_keys("map", "")) do
        if fits(id) then found[#found + 1] = math.tointeger(id) end
    end
    table.sort(found)
    return found
end

local function whyNot(item, picked, at) -- It answers with the key of a text.
    local effect = item and effects[item.action]
    if not effect then return "finc_inventory_not_found" end
    if activeTill(item.code) > at then return "inventory_is_resting" end
    if owned(item.code) < 1 then return "finc_inventory_not_found" end
    return firstOf(effect.lacks and effect.lacks(),
                   effect.fits and #targets(item, picked) == 0 and (effect.none or "inventory_no_target"))
end

function rules.useItem(_, command)
    local item = record("inventory", command.inventory_item_code)
    local refusal = whyNot(item, command.object_id, command.at)
    if refusal then return { code = refusal } end
    local effect = effects[item.action]
    world.add("inventory_general", item.code, "count", -1)
    if item.set_active_at then world.set("inventory_general", "active", item.code, command.at + item.active_length) end
    if effect.once then effect.once(command, item) end
    for _, id in ipairs(effect.each and targets(item, command.object_id) or {}) do
        refusal = refusal or effect.each(id, command, item)
    end
    return refusal
end

function rules.sellItem(_, command)
    local item, count = record("inventory", command.inventory_item_code), command.count or 1
    if not item or not item.sell_price or math.type(count) ~= "integer" or count < 1 then
        return { code = "bad action" }
    end
    if owned(item.code) < count then return { code = "finc_inventory_not_found" } end
    world.add("inventory_general", item.code, "count", -count)
    return giveReward(item.sell_resource, nil, item.sell_price * count)
end

function zo.CanUseRarity(_, question)
    local target = question.mapId and (zo.checkMapIdForAction(_, question) or { MapId = question.mapId }).MapId
    local refusal = whyNot(record("inventory", question.code), target, question.at)
    return refusal and { Key = refusal }
end

local function countdown(till) return { Format = "inventory_time_left", Values = { tostring(till) } } end

function zo.getInventoryCooldown(_, question)
    local item, till = record("inventory", question.inventoryCode), activeTill(question.inventoryCode)
    if till <= question.at or item.type == "army" then return end
    return { CooldownData = { CooldownTitleText = { Key = "inventory_is_resting" }, Cooldown = till,
                              CooldownCounterText = countdown(till) } }
end

function zo.getRarityBoostTime(_, question)
    local item, till = record("inventory", question.code), activeTill(question.code)
    if till <= question.at or item.type ~= "army" then return end
    return { BoostData = { BoostTitleText = { Key = "inventory_is_active" }, BoostCounterText = countdown(till),
                           BoostDeployCounterText = countdown(till), BoostTill = till } }
end

function zo.getSelectObjectBottomLabel() return { Text = { Key = "inventory_pick_target" } } end

function zo.getBoostedHeroCode(_, question)
    local hero = record("heroes", question.heroCode)
    return { heroCode = hero and hero.UpgradeTo or question.heroCode }
end

function zo.getActionButtonData(_, question)
    local item = record("inventory", question.code)
    if not item then return end
    local fits = item.cc_action or #targets(item, question.mapId) > 0
    return { result = { ClassId = itemOf(question.mapId).class_id or 0, ActionName = item.action,
                        InventoryIconId = item.main_icon, InventoryActionIconId = item.action_icon,
                        ActionButtonIsVisible = fits and owned(item.code) > 0,
                        ActionButtonIsDisabled = zo.CanUseRarity(_, question) ~= nil,
                        MainActionButtonText = { Key = item.NameKey },
                        AdditionalText = { Value = "x" .. owned(item.code) } } }
end

function zo.getInventoryLimitReachedError(_, question)
    local item = record("inventory", question.code)
    local surplus = item and item.limit and math.min(owned(item.code) + question.count - item.limit, owned(item.code))
    if not surplus or surplus < 1 then return end
    return { Title = { Key = "finc_sell_limit_title" }, Count = surplus,
             Description = { Format = "inventory_no_room", Values = { tostring(surplus) } },
             SellPriceText = { Format = "inventory_sell_surplus", Values = { tostring(surplus * item.sell_price) } } }
end
