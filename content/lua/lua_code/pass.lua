-- The season pass. Stars open its levels; a level gives a reward on the free line, and on the golden and the diamond
-- line while those are active. On each line the rewards are taken in their order.

local day = 86400
local free, golden, diamond = 0, 1, 2
local notAvailable, available, received, lockedWithoutPass = 0, 1, 2, 3
local lines = {
    [free] = { claimed = "claimed", reward = "PassRewardBase" },
    [golden] = { claimed = "claimed_golden", reward = "PassRewardGolden", name = "golden" },
    [diamond] = { claimed = "claimed_diamond", reward = "PassRewardDiamond", name = "diamond" }
}

local function season(key) return world.get("pass", "season", key) end
local function isActive(line) return line == free or season(lines[line].name) > 0 end
local function center() return record("items", world.get("user", "upgrades", 40100)).level end

local function tableOf(line)
    local name = line == diamond and "DiamondPass"
        or (line == golden and "GoldenPass" or "Pass") .. (center() > 6 and "CC7" or "CC3")
    return record(name, season("id")) or {}
end

-- The months since the year 0, by the civil calendar.
local function monthOf(at)
    local days = at // day + 719468
    local era = days // 146097
    local ofEra = days % 146097
    local year = (ofEra - ofEra // 1460 + ofEra // 36524 - ofEra // 146096) // 365
    local ofYear = ofEra - (365 * year + year // 4 - year // 100)
    return (year + era * 400) * 12 + (5 * ofYear + 2) // 153
end

-- The levels with the stars that each has and needs, and the number of the one that the player stands on. Who began his
-- season when it was shorter plays it to its end like that.
local function levels()
    local needs = season("long") == 1 and record("PassStars", season("id")) or global_config.ShortPassStars
    local left, found = season("stars"), {}
    local current = 1
    while needs["s" .. #found + 1] do
        local need = needs["s" .. #found + 1]
        found[#found + 1] = { have = math.max(0, math.min(left, need)), need = need }
        left = left - need
        if left >= 0 then current = #found + 1 end
    end
    return found, math.min(current, #found)
end

local function isOpen(level) return level.have >= level.need end

local function entryOf(line, number)
    local given = tableOf(line)
    local kind = given["t" .. number]
    return kind, kind and grownCount(kind, given["r" .. number])
end

-- A level's reward as type, code and count.
local function thingOf(line, number)
    local kind, value = entryOf(line, number)
    local isCode = kind == "box" or kind == "rarity" or kind == "card_full" or kind == "cards_chest"
    return kind, isCode and tostring(value) or nil, isCode and 1 or value
end

local function rewardOf(line, number, level)
    local kind, value = entryOf(line, number)
    if not kind then return end
    local other, _, count = exchangeSpareFragments(kind, value, 1)
    if other ~= kind then kind, value = other, count end
    local claimed = world.get("pass", "reward", lines[line].claimed)
    local isCode = kind == "box" or kind == "rarity" or kind == "card_full"
    local state = number <= claimed and received or not isOpen(level) and notAvailable
        or not isActive(line) and lockedWithoutPass or available
    local early = state == available and number > claimed + 1
    return { passType = line, type = kind, code = isCode and tostring(value) or "",
             count = kind == "card_full" and value or isCode and 1 or value, status = state,
             rewardError = early and { Key = "pc_pass_item_claim_previous" }
                 or state == notAvailable and { Key = "pc_pass_item_unsuff_stars" } or nil }
end

local function counter(level) return { Value = level.have .. "/" .. level.need } end

function zo.orvantaPassGetRewards()
    if season("id") == 0 then return end
    local steps, current = levels()
    local items, bought = {}, { free }
    for number, level in ipairs(steps) do
        local rewards = {}
        for line, names in pairs(lines) do rewards[names.reward] = rewardOf(line, number, level) end
        items[number] = { RewardId = number, GoldenPassBought = isActive(golden), Rewards = rewards,
            HaveStars = level.have, NeedStars = level.need,
            ProgressData = { ProgressValue = level.have / level.need, ProgressCounterText = counter(level),
                             RewardIdText = tostring(number) } }
    end
    for _, line in ipairs({ golden, diamond }) do
        if isActive(line) then bought[#bought + 1] = line end
    end
    local following = season("id") % #sortedKeys(global_config.PassStars) + 1
    return { ItemsData = items, CurrentItemIndex = current - 1, SeasonId = season("id"), NextSeasonId = following,
             SeasonName = { Key = "pass_season_name_" .. season("id") }, PurchasedPasses = bought }
end

function zo.getPassButtonData()
    if season("id") == 0 then return end
    local steps, current = levels()
    local waiting = 0
    for line, names in pairs(lines) do
        for number = world.get("pass", "reward", names.claimed) + 1, #steps do
            if isActive(line) and isOpen(steps[number]) and tableOf(line)["t" .. number] then waiting = waiting + 1 end
        end
    end
    return { Icon = "ui_icon_pass_token", RewardNumber = current, ProgressText = counter(steps[current]),
             ProgressValue = steps[current].have / steps[current].need, ProgressColor = "#FFD25E",
             AvailableRewards = waiting, StarsTotal = season("stars") }
end

local function promotionAt(at)
    local offer = record("pass_promotion", "weekend")
    if at < offer.from or at >= offer.till then return end
    return { Till = { Value = "#@" .. offer.till .. "##" }, Title = { Key = "pass_promotion" }, PromoTill = offer.till }
end

function zo.getPassActivateData(_, question)
    local tokens = world.get("pass_tokens", "tokens", "count")
    local function card(line, look)
        local bought = isActive(line)
        local locked = line == diamond and not isActive(golden)
        local isNext = not bought and not locked -- to be activated
        return { PassType = line, VisualData = look, HasBought = bought, ByTokens = isNext and tokens > 0,
            ActionButton = { IsVisible = isNext, Text = { Key = "pc_activate_btn" } },
            TokensText = isNext and { Format = "shiw_have_orvanta_pass_token_label",
                                      Values = { tostring(tokens) } } or nil,
            BoughtText = { Key = "pc_activated" },
            LockedReason = locked and { Key = "pc_pass_diamond_locked" } or nil,
            Promo = isNext and promotionAt(question.at) or nil }
    end
    return { Title = { Key = "pass_compare" }, Passes = {
        card(free, { BigIcon = "ui_icon_star", SmallIcon = "ui_icon_star", TextStyle = "Header",
                     Description = { Key = "pc_main_free_description" } }),
        card(golden, { BigIcon = "ui_icon_star_pass_gold", SmallIcon = "ui_icon_star_pass_gold",
                       TokenIcon = "ui_icon_pass_token", TextStyle = "Header",
                       Description = { Key = "pc_main_golden_description" } }),
        card(diamond, { BigIcon = "diamond_pass_small", SmallIcon = "diamond_pass_small",
                        TokenIcon = "ui_icon_pass_token", TextStyle = "Header",
                        Description = { Key = "pc_main_diamond_description" } }) } }
end

-- Only who has a port of his own can use a token.
function zo.canUseDonatePassToken(_, question)
    local fits = question.RecipientCcLevel >= record("items", 32101).CommandCenterLevel
    return { result = fits, error = not fits and { Key = "pass_token_center_too_low" } or nil }
end

local function keepRewards()
    if season("id") == 0 then return end
    local steps = levels()
    for line = free, diamond do
        for number = world.get("pass", "reward", lines[line].claimed) + 1, isActive(line) and #steps or 0 do
            local kind, code, count = thingOf(line, number)
            if kind and isOpen(steps[number]) then
                keepUnclaimed(kind, code, count)
                if line == free and number == #steps then world.add("pass_tokens", "tokens", "count", 1) end
            end
        end
    end
end

-- A season lasts as long as its month, and its first level is open at once. A command that changes nothing means that
-- none is due.
function rules.startSeason(_, command)
    if center() < record("constants", "orvanta_pass_button_min_cc_level").value then return end
    if season("id") > 0 and monthOf(season("from")) == monthOf(command.at) then return end
    keepRewards()
    local number = season("id") % #sortedKeys(global_config.PassStars) + 1
    world.update("pass", "season", { id = number, from = command.at, stars = 3, long = 1, golden = 0, diamond = 0 })
    for _, names in pairs(lines) do world.set("pass", "reward", names.claimed, 0) end
    for _, code in ipairs(model_get_keys("pass_tokens", "purchased_count")) do
        world.set("pass_tokens", "purchased_count", code, 0)
    end
end

function rules.gainStars(_, command)
    local gained = season("id") > 0 and command.pvp == 1 and tonumber(command.stars) or 0
    world.add("pass", "season", "stars", math.max(0, math.min(gained, 5)))
end

-- The last level of the free line gives a token, too: it activates the golden line, in this season or another one.
function rules.takePassReward(_, command)
    local line = lines[command.type] and command.type
    if not line or season("id") == 0 then return { code = "bad action" } end
    if not isActive(line) then return { code = "pass_line_not_active" } end
    local number = world.get("pass", "reward", lines[line].claimed) + 1
    local level = levels()[number]
    local kind, code, count = thingOf(line, number)
    if not level or not kind then return { code = "pass_all_taken" } end
    if not isOpen(level) then return { code = "pc_pass_item_unsuff_stars" } end
    world.set("pass", "reward", lines[line].claimed, number)
    if line == free and not levels()[number + 1] then world.add("pass_tokens", "tokens", "count", 1) end
    local refusal = giveReward(kind, code, count)
    if refusal or kind ~= "cards_chest" then return refusal end
    return rules.openPack(nil, { container = code, at = command.at })
end

-- The first token of a season activates the golden line, and the second one the diamond line.
function rules.activateNextLine()
    local line = isActive(golden) and diamond or golden
    if world.get("pass_tokens", "tokens", "count") < 1 then return { code = "shiw_no_pass_tokens" } end
    if season("id") == 0 or isActive(line) then return { code = "pass_line_is_active" } end
    world.add("pass_tokens", "tokens", "count", -1)
    world.set("pass", "season", lines[line].name, 1)
end

function rules.givePassToken(_, command)
    if world.get("pass_tokens", "tokens", "count") < 1 then return { code = "shiw_no_pass_tokens" } end
    local center = tonumber(command.RecipientCcLevel) or 0
    if not zo.canUseDonatePassToken(nil, { RecipientCcLevel = center }).result then
        return { code = "pass_token_center_too_low" }
    end
    world.add("pass_tokens", "tokens", "count", -1)
end

function buyPassToken(item, command)
    local bought = world.get("pass_tokens", "purchased_count", command.item_code)
    if item.limit and bought >= item.limit then return { code = "shiw_pass_tokens_buy_limit_reached" } end
    world.set("pass_tokens", "purchased_count", command.item_code, bought + 1)
    world.add("pass_tokens", "tokens", "count", item.pass_tokens)
    return pay("spice", item.Cost)
end

function rules.forgetTokenGifts()
    local current = tostring(season("id"))
    for _, name in ipairs(model_get_keys("accepted_pass_tokens", current)) do
        world.set("accepted_pass_tokens", current, name, 0)
    end
end
