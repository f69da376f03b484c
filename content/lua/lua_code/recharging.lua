-- Loading towers, arming traps and charging the ship. What a rule tells here as a price, its list takes.

local ready, charging, sprung = 2, 3, 4

function rules.reload(_, command)
    local id, item = command.object_id, itemAt(command.object_id)
    local missing = item.max_attacks - world.get("map", id, "attacks_left")
    if missing <= 0 then return { code = "bad action" } end
    world.set("map", id, "attacks_left", item.max_attacks)
    return { action_params = { res_needed = missing * item.attack_cost } }
end

local function armingPrice(id) return itemAt(id).BuildCost // 10 end

local function sprungTraps()
    local traps, price = {}, 0
    for _, key in ipairs(model_get_keys("map", "")) do
        local id = math.tointeger(key)
        local item = itemAt(id)
        if item and is(item, "bomb_new") and world.get("map", id, "state") == sprung then
            traps[#traps + 1], price = id, price + armingPrice(id)
        end
    end
    table.sort(traps)
    return traps, price
end

function rules.rearm(_, command)
    world.set("map", command.object_id, "state", ready)
    return pay("minerals", armingPrice(command.object_id))
end

function rules.rearmAll()
    local traps, price = sprungTraps()
    for _, id in ipairs(traps) do world.set("map", id, "state", ready) end
    return pay("minerals", price)
end

function zo.getCostBombAndCardRechargeAll(cost)
    cost:AddCost("minerals", select(2, sprungTraps()))
end

-- The ship charges energy, the hive's incubator hatches larvae.
local function chargeOf(item)
    if item.larva_limit then return "larva", item.larva_limit end
    return "energy", item.energy_limit
end

local function recharge(command, most)
    local id, ship = command.object_id, itemAt(command.object_id)
    local charge, limit = chargeOf(ship)
    local count = math.min(limit - world.get("user", "resources", charge) - world.get("map", id, "recharges"), most)
    if count <= 0 then return { code = "limit has been reached", res = charge } end
    if world.get("map", id, "state") == ready then
        world.update("map", id, { state = charging, at = command.at + boosted(id, ship.recharge_time, command.at) })
    end
    world.add("map", id, "recharges", count)
    return { action_params = { total_cost = count * ship.recharge_cost } }
end

function rules.recharge(_, command) return recharge(command, 1) end
function rules.rechargeAll(_, command) return recharge(command, math.maxinteger) end
function rules.payForCharges(_, command)
    return pay(itemAt(command.object_id).recharge_res, command.total_cost or 0)
end

local function gainCharges(id, count)
    local charge = chargeOf(itemAt(id))
    world.add("user", "resources", charge, count)
    world.set("map", id, charge, world.get("user", "resources", charge))
    world.add("map", id, "recharges", -count)
    if world.get("map", id, "recharges") == 0 then return world.update("map", id, { state = ready, at = 0 }) end
    world.add("map", id, "at", count * boosted(id, itemAt(id).recharge_time, world.get("map", id, "at")))
end

function rules.finishOneEnergy(_, command) gainCharges(command.object_id, 1) end

-- The last charge is left to the view, which ends the work at once.
function rules.hurryRecharging(_, command)
    local id = command.object_id
    local later = world.get("map", id, "recharges") - 1
    local seconds = math.max(world.get("map", id, "at") - command.at, 0)
        + later * boosted(id, itemAt(id).recharge_time, command.at)
    gainCharges(id, later)
    world.set("map", id, "at", command.at)
    return { action_params = { total_time = seconds } }
end
