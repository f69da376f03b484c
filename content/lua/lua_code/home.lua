-- Looking after the base: cancelling, selling, boosting, clearing, repairing and arranging.

local ready, working, day = 2, 3, 86400

function itemAt(id) return record("items", world.get("map", id, "code")) end

local function remove(id)
    world.add("user", "buildings", itemAt(id).class_id, -1)
    for _, key in ipairs({ "code", "state", "at", "x", "y" }) do world.set("map", id, key, 0) end
end

local function refund(resource, amount) world.add("user", "resources", resource, amount) end

-- Half of the price comes back.
function rules.cancelWork(_, command)
    local id, item = command.object_id, itemAt(command.object_id)
    if is(item, "new_factory") and not item.UpgradeFrom then return { code = "bad action" } end
    freeBuilders(item.need_builder or 0)
    if item.UpgradeFrom then
        world.update("map", id, { code = item.UpgradeFrom, state = ready, at = 0 })
    else
        remove(id)
    end
    refund(item.BuildResource, priceToBuild(item) // 2)
end

function rules.sell(_, command)
    local item = itemAt(command.object_id)
    refund(item.BuildResource, (item.BuildCost or 0) // 2)
    remove(command.object_id)
end

function rules.switch(_, command)
    local key = itemAt(command.object_id).switch_key
    world.set("map", command.object_id, key, 1 - world.get("map", command.object_id, key))
end

function rules.rotate(_, command)
    world.set("map", command.object_id, "direction", (world.get("map", command.object_id, "direction") + 45) % 360)
end

function rules.repair(_, command)
    local id, ruin = command.object_id, itemAt(command.object_id)
    local refusal = firstOf(needsCenter(ruin), pay(ruin.BuildResource, ruin.BuildCost))
    world.set("map", id, "code", ruin.UpgradeTo)
    world.add("user", "buildings", itemAt(id).class_id, 1)
    finishBuilding(id, command.at)
    return refusal
end

-- Boosts

-- How long work takes that begins at that time.
function boosted(id, seconds, at)
    local amp = world.get("map", id, "boost_till") > at and itemAt(id).boost_amp or 1
    return (seconds + amp // 2) // amp
end

-- Collectors yield more from now on; what is being worked on is ready sooner.
function rules.boost(_, command)
    local id, price = command.object_id, record("prices", "boost")
    local refusal = world.get("map", id, "boost_till") > command.at and { code = "bad action" } or nil
    beginBoost(id, command.at, command.at + price.seconds)
    local left = world.get("map", id, "at") - command.at
    if left > 0 then world.set("map", id, "at", command.at + boosted(id, left, command.at)) end
    return firstOf(refusal, pay("spice", price.spice))
end

function zo.getBoostData(_, question)
    local period = record("prices", "boost").seconds
    local left = world.get("map", question.object_id, "boost_till") - question.at
    return { ActionButtonIsVisible = true, ActionButtonIsDisabled = left > 0, BoostPeriod = period,
             Resource = itemAt(question.object_id).Resource,
             MainActionButtonText = { Key = left > 0 and "fso_boost_left" or "fso_burst" },
             TimerText = { Key = (left > 0 and left or period) .. "[t]" } }
end

-- Collectors

local function collectResult(question, held, resource)
    local room = roomFor(resource)
    return { Resource = resource, Out = held, CollectedAmount = math.min(held, room),
             Error = room == 0 and question.check_limit == 1 and { Key = "shop_string_storages_are_filled" } or nil }
end

function zo.getCollectResult(_, question)
    local held, item = heldBy(question.object_id, question.at)
    return collectResult(question, held, item.Resource)
end

function zo.getCollectResultSpaceportStorage(_, question)
    local id = question.object_id
    return collectResult(question, world.get("map", id, "current_res"), itemAt(id).Resource)
end

-- Obstacles

function rules.growObstacle(_, command)
    if world.get("map", command.object_id, "code") ~= 0 then return { code = "map_id_already_exists" } end
    world.update("map", command.object_id, { code = command.object_code, state = ready, x = command.x, y = command.y })
    world.add("user", "buildings", itemAt(command.object_id).class_id, 1)
end

function rules.gather(_, command)
    local item = itemAt(command.object_id)
    world.update("map", command.object_id, { state = working, at = command.at + item.gather_time })
    return firstOf(pay(item.BuildResource, item.BuildCost), takeBuilders(item.builders_to_clear))
end

function rules.finishGathering(_, command)
    freeBuilders(itemAt(command.object_id).builders_to_clear)
    world.add("user", "resources", "spice", command.object_id % 3)
    world.add("user", "stats", "exp", 1)
    findOrnaments()
    remove(command.object_id)
end

function rules.cancelGathering(_, command)
    local item = itemAt(command.object_id)
    refund(item.BuildResource, item.BuildCost // 2)
    freeBuilders(item.builders_to_clear)
    world.update("map", command.object_id, { state = ready, at = 0 })
end

-- Statues

function rules.boostStatue(_, command)
    local id = command.object_id
    boostStatueBuff(id, true)
    world.update("map", id, { state = working, at = command.at + record("prices", "statue_boost").seconds })
    return pay("statue_booster", 1)
end

function rules.endStatueBoost(_, command) boostStatueBuff(command.object_id, false) end

function rules.reclaimStatue(_, command)
    local item = itemAt(command.object_id)
    world.add("user", "resources", item.ReclaimCrystal, item.ReclaimValue)
    forgetStatue(command.object_id)
    remove(command.object_id)
end

-- What the shop sells beside buildings

function rules.buildPort()
    local port = record("items", 32101)
    if world.get("galactic_port", "data", "built") ~= 0 then return { code = "limit has been reached", res = "" } end
    world.set("galactic_port", "data", "built", 1)
    return firstOf(needsCenter(port), pay(port.BuildResource, port.BuildCost))
end

function rules.buySkin(_, command)
    local skin = record("items", command.skin_code)
    if not skin or not is(skin, "skins") or world.get("skins", skin.Name, "available") == 1 then
        return { code = "bad action" }
    end
    world.update("skins", skin.Name, { available = 1, enabled = 1 })
    return { action_params = { _BuildResource = skin.BuildResource, _BuildCost = skin.BuildCost } }
end

function rules.switchSkin(_, command)
    local skin = record("items", command.skin_code)
    if not skin or world.get("skins", skin.Name or "", "available") ~= 1 then return { code = "bad action" } end
    local enabled = 1 - world.get("skins", skin.Name, "enabled")
    world.set("skins", skin.Name, "enabled", enabled)
    return { action_params = { _enabled = enabled } }
end

function rules.seeLimits(_, command)
    world.set("user", "limit_seen_for_cc", command.category, world.get("user", "upgrades", 40100))
end

function zo.getPreviewData(_, code)
    local class = record("cards", code).class_id
    return { Icon = { IconId = tostring(class) }, LabelText = { Key = "home_new_card" },
             NameText = { Key = "card_" .. class }, DescriptionText = { Key = "card_desc_" .. class } }
end

-- Layouts

local function arrange(section, places)
    for _, id in ipairs(sortedKeys(places)) do
        local item = itemAt(id)
        if not item or not (is(item, "movable") or is(item, "broken_squad")) then return { code = "bad action" } end
        world.set(section, id, "code", item.code)
        for _, key in ipairs({ "x", "y", "direction", "multitarget", "attack_ground" }) do
            if places[id][key] then world.set(section, id, key, places[id][key]) end
        end
    end
end

function rules.arrangeBase(_, command) return arrange("map", command.obj_coords) end
function rules.arrangeWarBase(_, command) return arrange("map_sw", command.obj_coords) end

-- A day begins at midnight (UTC).
function rules.countDay(_, command)
    local today, last = command.at // day, world.get("user", "activity", "last_day")
    if today > last then
        local row = today == last + 1 and world.get("user", "activity", "days_in_row") or 0
        world.update("user", "activity", { last_day = today, days_in_row = row + 1 })
        world.set("user", "ads", "watched_today", 0)
    end
    return { action_params = { begin_of_the_next_day = (today + 1) * day } }
end
