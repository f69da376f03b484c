-- The shop's supplies, shields, packs and offers of the day. A rule that refuses adds nothing to its command, so each
-- price comes from a rule of its own.

local day, unknown, soldOut = 86400, { code = "bad action" }, { code = "shop_sold_out" }

local function tomorrow(at) return (at // day + 1) * day end

function rules.priceSupply(_, command)
    local item = record("items", command.item_code)
    if item and item.pass_tokens then
        return { action_params = { amount = item.pass_tokens, spice_needed = item.Cost } }
    end
    if not item or not item.share then return unknown end
    local amount = item.share == 100 and roomFor(item.Resource)
        or world.get("user", "limits", item.Resource) * item.share // 100
    if command.amount and command.amount ~= amount then return { code = "shop_pack_has_changed" } end
    local rate = record("spice_buys", item.Resource).amount * (400 + item.share) // 400 -- A large pack is cheaper.
    return { action_params = { amount = amount, spice_needed = math.max((amount + rate - 1) // rate, 1) } }
end

function rules.buySupply(_, command)
    local item = record("items", command.item_code)
    if item and item.pass_tokens then return buyPassToken(item, command) end
    if not item or not item.share then return unknown end
    local full = (command.amount == 0 or command.amount > roomFor(item.Resource))
        and { code = "storage or collector limit reached", res = item.Resource }
    world.add("user", "resources", item.Resource, command.amount)
    return firstOf(full, pay("spice", command.spice_needed))
end

function rules.priceShield(_, command)
    local item = record("items", command.item_code)
    if not item or item.ShopCategory ~= "Shield" then return unknown end
    return { action_params = { spice_needed = item.Cost } }
end

-- A new shield goes on where the running one ends, and forgets the attacks under that one.
function rules.buyShield(_, command)
    local item = record("items", command.item_code)
    if not item or item.ShopCategory ~= "Shield" then return unknown end
    local boughtAt = world.get("user", "shield", command.item_code)
    local cooling = boughtAt > 0 and command.at < boughtAt + item.cooldown and { code = "shield is not available now" }
    world.set("user", "shield", command.item_code, command.at)
    world.set("user", "other", "shield", math.max(world.get("user", "other", "shield"), command.at) + item.seconds)
    world.set("user", "other", "last_scan_shield_counter", 0)
    return firstOf(cooling, pay("spice", item.Cost))
end

local function endOfDeduvaOffer(command)
    return world.get(table.unpack(record("quests", command.quest_id).path_at_finish_mgr))
end

function rules.beginDeduvaOffer(_, command)
    if endOfDeduvaOffer(command) <= command.at then return { code = "quest_is_not_available" } end
end

function rules.endDeduvaOffer(_, command)
    if command.at < endOfDeduvaOffer(command) then return { code = "quest_does_not_run" } end
    local packs = record("quests", command.quest_id).type == "bonus_deduva" and "bonus_deduva" or "special_deduva"
    for _, code in ipairs(model_get_keys("user", packs)) do world.set("user", packs, code, 0) end
end

local function takeOne(section, key)
    if world.get(section, key, "count") < 1 then return soldOut end
    world.add(section, key, "count", -1)
end

function rules.buyContainer(_, command)
    local pack = record("containers", command.container_code)
    if not pack or not pack.stock then return unknown end
    return firstOf(takeOne("shop_containers", pack.code), pay("spice", pack.Cost), giveReward("cards_chest", pack.code))
end

-- Whoever is still being asked whether he wants it when a new day brings another one buys neither.
function rules.buyDailyOffer(_, command)
    local code = world.get("daily_offers", command.offer_num, "code")
    local offer = record("DailyOffers", code)
    if not offer then return unknown end
    if command.offer_code and command.offer_code ~= tostring(code) then return { code = "shop_offer_has_changed" } end
    local goods = record("inventory", offer.inventory_code)
    return firstOf(takeOne("daily_offers", command.offer_num), pay(offer.Resource, offer.Cost),
                   giveReward(math.tointeger(goods.v1), goods.v2, math.tointeger(goods.v3)),
                   { action_params = { offer_code = tostring(code) } })
end

local function dueContainers(at)
    local due = {}
    for _, code in ipairs(sortedKeys(global_config.containers)) do
        local pack = global_config.containers[code]
        if pack.stock and world.get("shop_containers", code, "next_at") <= at then due[#due + 1] = pack end
    end
    return due
end

local function offersAreDue(at) return world.get("daily_offers", "offer_1", "next_at") <= at end

function zo.needUpdateSupplyContainers(_, question) return { result = #dueContainers(question.time) > 0 } end
function zo.needUpdateDailyOffers(_, question) return { result = offersAreDue(question.time) } end

function rules.renewContainers(_, command)
    for _, pack in ipairs(dueContainers(command.at)) do
        world.update("shop_containers", pack.code, { count = pack.stock, next_at = tomorrow(command.at) })
    end
end

function rules.renewDailyOffers(_, command)
    if not offersAreDue(command.at) then return end
    local slots = {}
    for _, code in ipairs(sortedKeys(global_config.DailyOffers)) do
        local slot = global_config.DailyOffers[code].slot
        slots[slot] = slots[slot] or {}
        table.insert(slots[slot], code)
    end
    for slot, codes in ipairs(slots) do
        local code = codes[command.at // day % #codes + 1]
        world.update("daily_offers", "offer_" .. slot,
                     { code = code, count = record("DailyOffers", code).stock, next_at = tomorrow(command.at) })
    end
end
