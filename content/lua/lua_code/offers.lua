-- Personal offers. Both kinds work alike, each in a section of the world that bears its name.

local available, bought = 1, 3

local function endOf(kind) return world.get(kind, "common", "to") end

local function nextTime(kind) -- An offer without a pause comes only once.
    local pause = record("personal_offers", kind).pause
    if endOf(kind) == 0 then return 0 end
    return pause > 0 and endOf(kind) + pause or nil
end

local function isDue(kind, at) return world.get(kind, "common", "wanted") == 1 and (nextTime(kind) or at + 1) <= at end

local function rewardsOf(pack)
    local rewards = {}
    for place, reward in ipairs(pack.gives) do
        rewards[place] = zo.getRewardWidgetModel(nil, { type = reward[1], code = reward[2], count = reward[3] })
    end
    return rewards
end

local function cardsOf(kind)
    local cards = {}
    for _, id in ipairs(record("personal_offers", kind).packs) do
        local pack = record("offer_packs", math.tointeger(id))
        cards[#cards + 1] = world.get(kind, "iaps", id) == available and {
            InApp = math.tointeger(id), Name = { Key = "offer_pack_" .. id }, Rewards = rewardsOf(pack),
            Info = { Key = "offer_pack_info" },
            ProfitValue = { Value = pack.profit .. "%" }, ProfitDesc = { Key = "offer_profit" },
            BestProfitDesc = pack.best and { Key = "offer_best" },
            BuyButton = { IsVisible = true, Text = { Key = "shop_not_for_sale" } }
        } or nil
    end
    return cards
end

local function serve(kind, name, formName)
    local function countdown(format) return { Format = format, Values = { tostring(endOf(kind)) } } end
    zo["get" .. name .. "OfferCode"] = function(_, question) return { offerId = isDue(kind, question.at) and 1 or 0 } end
    zo["getNext" .. name .. "OfferTime"] = function() return { nextTime = nextTime(kind) } end
    zo["get" .. name .. "OffersButtonData"] = function(_, question)
        return { Icon = "ui_icon_reward_box", Cooldown = countdown("inventory_time_left"),
                 IsActive = question.time < endOf(kind) and #cardsOf(kind) > 0 }
    end
    zo["getForm" .. formName .. "OffersData"] = function()
        return { Name = { Key = kind .. "_title" }, Description = { Key = "offer_description" },
                 CooldownText = countdown("offer_ends"), OfferWidgetModels = cardsOf(kind) }
    end
    zo["getForm" .. formName .. "OfferClaimedRewardsData"] = function(_, id)
        local pack = record("offer_packs", math.tointeger(id))
        return pack and { Title = { Key = "offer_thanks" }, Description = { Key = "offer_pack_" .. id },
                          Rewards = rewardsOf(pack), ActionButton = { IsVisible = true, Text = { Key = "cf_claim" } } }
    end
    rules["start" .. name .. "Offer"] = function(_, command)
        if not isDue(kind, command.at) then return { code = "bad action" } end
        local offer = record("personal_offers", kind)
        world.set(kind, "common", "to", command.at + offer.seconds)
        for _, id in ipairs(offer.packs) do world.set(kind, "iaps", id, available) end
    end
end
serve("first_offer", "First", "")
serve("smart_offer", "Smart", "Smart")

function rules.deliverOffer(_, command)
    local pack = record("offer_packs", math.tointeger(command.pack))
    if not pack or world.get(command.kind, "iaps", command.pack) ~= available then return { code = "bad action" } end
    for _, reward in ipairs(pack.gives) do
        local refusal = giveReward(reward[1], reward[2], reward[3])
        if refusal then return refusal end
    end
    world.set(command.kind, "iaps", command.pack, bought)
end

-- The VIP subscription

local function heldTill(code)
    return world.get("user", "store_subscription", "active") == code and world.get("user", "store_subscription", "at") or 0
end

function zo.getSubscriptionItem(_, question)
    local item = record("items", question.code)
    if not item or not item.store_subscription then return end
    local till = heldTill(question.code)
    local runs = till > question.at
    local function benefit(icon, count, name)
        return { IconId = icon, Count = { Value = "+" .. count }, ItemName = { Key = name } }
    end
    return {
        Code = question.code, Sprites = { Vip = "ui_icon_star_pass_gold" }, Length = item.days * 86400,
        ActiveTill = runs and till or 0, ShowItemsBackGlow = true, Interactable = true, Alpha = 1,
        Items = { benefit("ui_icon_ruby_big", item.everyday_deduva, "vip_each_day"),
                  benefit("1", item.builders, "vip_builder") },
        Texts = {
            Name = { Key = "shop_item_1111601" }, DaysCounter = { Format = "vip_days", Values = { tostring(item.days) } },
            ProfitCounter = { Format = "vip_profit", Values = { "+" .. item.total_amount } },
            ToKnowMoreLabel = { Key = "vip_know_more" }, ClubLabel = runs and { Key = "vip_member" } or nil,
            Info = { Title = { Key = "shop_item_1111601" }, Text = { Key = "vip_info" }, Button = { Key = "ds_ok" } },
            CostCounter = not runs and { Key = "shop_not_for_sale" } or nil,
            TimeLeftCounter = runs and { Format = "vip_time_left", Values = { tostring(till) } } or nil
        }
    }
end

-- He gets what is promised for a day when he first comes on it: as a member, and of deduvas for a month. What has run out
-- ends then.
function rules.payDeduvasOfDay(_, command)
    if command.at // 86400 <= world.get("user", "activity", "last_day") then return end
    local club = record("items", world.get("user", "store_subscription", "active"))
    if club and heldTill(club.code) > command.at then
        world.add("user", "resources", "spice", club.everyday_deduva)
    elseif club then
        world.update("user", "store_subscription", { active = 0, extra_builder_available = 0, extra_builder_free = 0 })
    end
    local month = record("items", world.get("user", "subscriptions", "active"))
    if month and world.get("user", "subscriptions", "total_active_claimed") < month.subscription_days then
        world.add("user", "subscriptions", "total_active_claimed", 1)
        world.add("user", "resources", "spice", month.everyday_reward)
    elseif month then
        world.update("user", "subscriptions", { active = 0, total_active_claimed = 0 })
    end
end

function zo.canUpgradeSubscription(_, question)
    if heldTill(question.code) > question.at then return { Key = "vip_already_held" } end
end
