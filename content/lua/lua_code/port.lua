-- The port: the caravan sells a few items of the inventory a day, the embassy gives rewards for dark matter. What is
-- spent there counts towards the player's rank.

local day = 86400

local function hasPort() return world.get("galactic_port", "data", "built") == 1 end

-- It takes so many different ones of a list, by chance that both sides know.
local function pick(list, count, seed)
    local left, picked = copy(list), {}
    for draw = 1, math.min(count, #left) do
        picked[draw] = table.remove(left, rnd(seed + draw, 0, 1000000) % #left + 1)
    end
    return picked
end

local function replaceGoods(section, goods)
    for _, key in ipairs(model_get_keys(section, "items")) do
        if not goods[key] then model_remove_key(true, section, "items", key) end
    end
    world.update(section, "items", goods)
end

-- Rewards may go above an item's limit, but nobody is sold what he has enough of.
local function isFull(code)
    local item = record("inventory", math.tointeger(code))
    return item ~= nil and world.get("inventory_general", item.code, "count") >= item.limit
end

-- The caravan

function rules.renewCaravan(_, command)
    if not hasPort() or command.at < world.get("galactic_port", "data", "refreshed_at") then return end
    local today, goods, caravan = command.at // day, {}, global_config.caravan
    for _, code in ipairs(pick(caravan.items, caravan.offers, today * 100)) do goods[code] = 1 + today % 2 end
    replaceGoods("galactic_port", goods)
    world.update("galactic_port", "data", { refreshed_at = (today + 1) * day, seed = today })
end

function rules.buyCaravanItem(_, command)
    local item = record("inventory", command.inventory_id)
    local count = item and world.get("galactic_port", "items", item.code) or 0
    if count < 1 then return { code = "shop_sold_out" } end
    if isFull(item.code) then return { code = "limit_has_been_reached_no_format" } end
    model_remove_key(true, "galactic_port", "items", tostring(item.code))
    return firstOf(pay(item.resource, item.cost), giveReward("rarity", item.code, count))
end

-- The embassy

local function left(code) return world.get("embassy", "items", code) end
local function points() return world.get("user", "embassy", "dark_matter") end

function rules.renewEmbassy(_, command)
    local terms = record("embassy_prices", "renewal")
    local isDue = command.at >= world.get("embassy", "shop", "generated")
    if not hasPort() or not (isDue or command.forSpice) then return end
    local seed, goods = world.get("embassy", "other", "seed") + 1, {}
    for _, code in ipairs(pick(sortedKeys(global_config.embassy), terms.offers, seed * 100)) do
        goods[tostring(code)] = record("embassy", code).stock
    end
    replaceGoods("embassy", goods)
    world.set("embassy", "other", "seed", seed)
    world.set("embassy", "shop", "generated", command.at + terms.seconds)
    return command.forSpice and pay("spice", terms.spice) or nil
end

function rules.buyEmbassyItem(_, command)
    local offer = record("embassy", command.item_code)
    if not offer or left(command.item_code) < 1 then return { code = "shop_sold_out" } end
    if points() < (offer.points or 0) then return { code = "embassy_rank_too_low" } end
    if offer.type == "rarity" and isFull(offer.code) then return { code = "limit_has_been_reached_no_format" } end
    world.add("embassy", "items", command.item_code, -1)
    world.add("user", "embassy", "dark_matter", offer.cost)
    return firstOf(pay("dark_matter", offer.cost), giveReward(offer.type, offer.code, offer.count))
end

local function rewardOf(offer)
    local look = zo.getRewardWidgetModel(nil, { type = offer.type, code = offer.code, count = offer.count })
    local box, item, crystal, resource = look.BoxReward, look.RarityReward, look.CrystalReward, look.ResourceReward
    return { BoxReward = box and { Icon = box.Icon, BoxId = box.BoxId },
             CrystalReward = crystal and { Icon = crystal.Icon },
             RarityReward = item and { Icon = item.Icon, ActionIcon = item.ActionIcon,
                                       Rarity = record("inventory", math.tointeger(offer.code)).rarity },
             ResourceReward = resource and { Icon = resource.Icon } }, box or item or crystal or resource
end

local ranks = { [1500] = "DiplomacyRepresentative", [5000] = "Consul", [12000] = "GeneralConsul", [20000] = "Ambassador" }

local function lockOf(offer)
    if points() < (offer.points or 0) then
        return { Format = "embassy_needs_rank", Values = { "diplomacy_rank_" .. ranks[offer.points] } }
    end
    return offer.type == "rarity" and isFull(offer.code) and { Key = "embassy_full" } or nil
end

local function cardOf(code, offer)
    local widget, look = rewardOf(offer)
    local sold, locked = left(code) < 1, lockOf(offer)
    return { Code = code, Count = offer.count, Widget = widget,
        ItemName = offer.code and look.Name or { Key = "embassy_" .. offer.type },
        CostGroup = { CostAmount = offer.cost, CostText = { Value = tostring(offer.cost) },
                      BuyCostText = offer.cost .. " <sprite name=dark_matter>" },
        AvailableCountText = { Format = "embassy_left", Values = { tostring(left(code)) } },
        InfoText = { Key = offer.type == "rarity" and "inventory_desc_" .. offer.code or "embassy_about" },
        LockedMessage = locked and { LockedTitle = { Key = "shop_string_not_available" },
                                     LockedReason = locked } or nil,
        RedeemedText = sold and { Key = "fgp_embassy_bought_out_label" } or nil,
        IsInteractable = not sold and not locked, ShowInfoButton = true }
end

function zo.getEmbassyItems()
    local cards, offered = {}, model_get_keys("embassy", "items")
    for _, code in ipairs(sortedKeys(global_config.embassy)) do
        if holds(offered, tostring(code)) then cards[#cards + 1] = cardOf(code, record("embassy", code)) end
    end
    return { Items = cards,
             RefreshButtonText = { Value = record("embassy_prices", "renewal").spice .. " <sprite name=deduva>" },
             NextItemsTitle = { Key = "embassy_next" },
             NextItemsCooldown = { Value = "#@" .. world.get("embassy", "shop", "generated") .. "##" } }
end
