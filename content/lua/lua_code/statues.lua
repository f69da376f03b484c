-- The tech lab sculpts a statue for crystals, and holds it until it is placed or given back. Each kind has its buff.

local ready, working, full = 2, 3, 5
local buffs = { 20001, 20005, 20007, 20011 }

-- By how many percent the owner's statues raise a value of this item.
function statuesPercent(item, field, section, get)
    local percent = 0
    for _, code in ipairs(buffs) do
        local buff = record("items", code)
        local affects = buff.affect_class and holds(buff.affect_class, tostring(item.class_id))
            or not buff.affect_class and section == "items"
        if affects and buff.amp_field == field then
            local boost = get("buffs_boosts", tostring(code), "value")
            local own = math.max(get("buffs", tostring(code), "value") - boost, 0)
            percent = percent + math.min(own, buff.buff_cap) + math.min(boost, buff.buff_cap)
        end
    end
    return percent
end

-- What they make of it. The rules engine counts in the same way.
function raised(item, field, section, get)
    return item[field] * (100 + statuesPercent(item, field, section, get)) // 100
end

local function empty(lab)
    world.update("map", lab, { statue = 0, statue_buff_code = 0, statue_buff_value = 0, state = ready, at = 0 })
end

local function needsPlace(lab)
    local limit = record("items", world.get("map", lab, "code")).MaxStatues
    if world.get("user", "resources", "statues") >= limit then return { code = "limit has been reached", res = "" } end
end

local function needsUse(buff)
    local own = world.get("buffs", buff, "value") - world.get("buffs_boosts", buff, "value")
    if own >= record("items", buff).buff_cap then return { code = "Buff cap reached" } end
end

function rules.createStatue(_, command)
    local statue = record("items", command.statue_code)
    if not statue or not is(statue, "statue") then return { code = "bad action" } end
    local refusal = firstOf(needsPlace(command.object_id), needsUse(statue.buff_code))
    world.update("map", command.object_id, { statue = statue.code, state = working, at = command.at + statue.BuildTime,
        statue_buff_code = statue.buff_code, statue_buff_value = statue.buff_value })
    return firstOf(refusal, pay(statue.RequiredCrystal, statue.CrystalCost))
end

function rules.finishStatue(_, command)
    world.update("map", command.object_id, { state = full, at = 0 })
end

function rules.deployStatue(_, command)
    local lab = command.object_id
    local refusal = needsPlace(lab)
    if refusal then return refusal end
    if world.get("map", command.new_id, "code") ~= 0 then return { code = "map_id_already_exists" } end
    local buff, value = world.get("map", lab, "statue_buff_code"), world.get("map", lab, "statue_buff_value")
    local statue = record("items", world.get("map", lab, "statue"))
    world.update("map", command.new_id, { code = statue.code, state = ready, x = command.x, y = command.y,
                                          buff_type_code = buff, buff_value = value })
    world.add("user", "resources", "statues", 1)
    world.add("user", "buildings", statue.class_id, 1)
    world.add("buffs", buff, "value", value)
    empty(lab)
end

function rules.reclaimSculpted(_, command)
    local statue = record("items", world.get("map", command.object_id, "statue"))
    world.add("user", "resources", statue.ReclaimCrystal, statue.ReclaimValue)
    empty(command.object_id)
end

-- What boosted statues add to this buff has a cap of its own. It is counted anew, since older games kept no account.
local function countBoosts(buff)
    local boost = 0
    for _, id in ipairs(model_get_keys("map", "")) do
        local stands = world.get("map", id, "code") ~= 0 -- One that was given back may still be marked as boosted.
        if stands and world.get("map", id, "boosted") ~= 0 and world.get("map", id, "buff_type_code") == buff then
            boost = boost + world.get("map", id, "buff_value") // 2
        end
    end
    world.set("buffs_boosts", buff, "value", boost)
end

-- A boosted statue gives its buff twice.
function boostStatueBuff(id, isBoosted)
    local buff, value = world.get("map", id, "buff_type_code"), world.get("map", id, "buff_value")
    world.set("map", id, "boosted", isBoosted and 1 or 0)
    if buff == 0 then return end
    local raised = isBoosted and value * 2 or value // 2
    world.set("map", id, "buff_value", raised)
    world.add("buffs", buff, "value", raised - value)
    countBoosts(buff)
end

-- A statue that leaves the base takes its buff along.
function forgetStatue(id)
    local buff = world.get("map", id, "buff_type_code")
    if buff == 0 then return end
    world.set("map", id, "boosted", 0)
    world.add("buffs", buff, "value", -world.get("map", id, "buff_value"))
    world.add("user", "resources", "statues", -1)
    countBoosts(buff)
end
