-- Micro passes: like the season pass, but for some days. On each line the rewards are taken in their order.

local free, paid = 0, 1
local notAvailable, available, received, lockedWithoutPaidLine = 0, 1, 2, 3
local claimedKeys = { [free] = "claimed_free", [paid] = "claimed_paid" }

local function state(code, key) return world.get("micro_passes", code, key) end
local function countdown(at) return { Format = "inventory_time_left", Values = { tostring(at) } } end
local function cost(count) return count .. " <sprite name=deduva>" end
local function isPaidLineOpen(code) return state(code, "paid_line_bought") == 1 end

local function began(code) return state(code, "from") == record("micro_passes", code).from end

-- "presale", "runs", or "ranked": the player can do nothing more, but the squads are still compared.
local function phaseOf(code, at)
    local terms = record("micro_passes", code)
    if not terms then return end
    if at < terms.from then
        local isOffered = terms.presale and state(code, "presale_wanted") == 1 and at >= terms.presale.from
            and centerLevel() >= terms.from_center
        return isOffered and "presale" or nil
    end
    if not began(code) then return end
    return at < terms.till and "runs" or at < (terms.ranked_till or 0) and "ranked" or nil
end

local function runs(code, at) return phaseOf(code, at) == "runs" end

-- The stages with the progress that each has, and the number of the one that fills now.
local function stagesOf(code, isOver)
    local terms, found, current = record("micro_passes", code), {}
    local left = (began(code) or isOver) and world.get("user", "resources", terms.resource) or 0
    for number, stage in ipairs(terms.stages) do
        local need = stage[1]
        found[number] = { have = math.max(0, math.min(left, need)), need = need,
                          [free] = grownReward(stage[2]), [paid] = grownReward(stage[3]) }
        if left < need and not current then current = number end
        left = left - need
    end
    return found, current
end

local function isOpen(stage) return stage.have >= stage.need end

local function rewardOf(code, line, number, stage)
    local kind, item, count = table.unpack(stage[line])
    local claimed = state(code, claimedKeys[line])
    local status = number <= claimed and received or not isOpen(stage) and notAvailable
        or line == paid and not isPaidLineOpen(code) and lockedWithoutPaidLine or available
    return { status = status, passType = line, code = item,
             reward = zo.getRewardWidgetModel(nil, { type = kind, code = item, count = count }),
             rewardError = status == notAvailable and { Key = "micro_pass_stage_not_full" }
                 or status == lockedWithoutPaidLine and { Key = "micro_pass_line_closed" }
                 or status == available and number > claimed + 1 and { Key = "pc_pass_item_claim_previous" } or nil }
end

local function fillCost(stage) return math.max(1, (stage.need - stage.have) * 40 // stage.need) end

-- What a battle gives towards the pass.
local function goalsOf(terms)
    local goals = {}
    for _, goal in ipairs({ "each_star", "each_victory" }) do
        if terms[goal] > 0 then
            goals[#goals + 1] = { Format = "micro_pass_" .. goal, Values = { tostring(terms[goal]) } }
        end
    end
    return goals
end

-- A page of the comic, or a picture, behind some of the stages.
local function pageBehind(terms, number, current)
    local picture = terms.pages and terms.pages[number]
    if not picture then return end
    return { ArtItem = { Url = picture, ComicsPath = terms.comic, ShowProgress = true,
        IsLocked = current ~= nil and number >= current, DisableArtBlurMask = true } }
end

-- The rows of the window, the place of the stage that fills, that of the first reward to take, and how many rewards
-- wait or are left.
local function rowsOf(code, stages, current)
    local terms, rows, waiting, left, place, first = record("micro_passes", code), {}, 0, 0, 0, -1
    for number, stage in ipairs(stages) do
        local item = { RewardId = number, Free = rewardOf(code, free, number, stage),
                       Paid = rewardOf(code, paid, number, stage),
                       ProgressData = { HaveProgress = stage.have, NeedProgress = stage.need,
                                        Progress01 = stage.have / stage.need } }
        rows[#rows + 1] = { PassItem = item }
        if number == (current or #stages) then place = #rows - 1 end
        for _, reward in ipairs({ item.Free, item.Paid }) do
            if reward.status ~= received then left = left + 1 end
            if reward.status == available then
                waiting = waiting + 1
                if first < 0 then first = #rows - 1 end
            end
        end
        rows[#rows + 1] = pageBehind(terms, number, current)
    end
    rows[#rows + 1] = { TopSquadsItem = { Id = terms.resource, ResourceIcon = terms.icon, ShowProgress = true,
        RankText = { Key = "micro_pass_place" }, SquadText = { Key = "micro_pass_squad" },
        TopGeneratedAt = { Key = "micro_pass_ranked_at" } } }
    return rows, place, first, waiting, left
end

local function presaleOf(code)
    local terms, bought = record("micro_passes", code), state(code, "presale")
    local offers = {}
    for number, offer in ipairs(terms.presale.offers) do
        local rewards = {}
        for place, reward in ipairs(offer.gives) do
            rewards[place] = zo.getRewardWidgetModel(nil, { type = reward[1], code = reward[2], count = reward[3] })
        end
        offers[number] = { Title = { Key = "micro_pass_presale_" .. number }, Cooldown = countdown(terms.from),
            PriceText = { Key = "shop_not_for_sale" }, RewardWidgets = rewards,
            State = bought == 0 and 1 or bought == number and 3 or 0, ActiveTill = terms.from }
    end
    return { Available = bought == 0, OffersBought = bought > 0, ActiveTill = terms.from,
        Title = { Key = "micro_pass_presale" }, BoughtTitle = { Key = "micro_pass_presale_bought" },
        Description1 = { Key = "micro_pass_presale_why" }, Description2 = { Key = "micro_pass_presale_bonus" },
        BoughtDescription1 = { Key = "micro_pass_presale_thanks" },
        BoughtDescription2 = { Key = "micro_pass_presale_bonus" },
        Cooldown = { Format = "micro_pass_begins", Values = { tostring(terms.from) } },
        BoughtCooldown = { Format = "micro_pass_begins", Values = { tostring(terms.from) } },
        ResourceCount = tostring(terms.presale.bonus), ResourceIcon = terms.icon, Offers = offers }
end

local function buttonOf(code, at)
    local phase = phaseOf(code, at)
    if not phase then return end
    local terms, stages, current = record("micro_passes", code), stagesOf(code)
    local rows, place, first, waiting, left = rowsOf(code, stages, current)
    local stage, isOpenLine = stages[current or #stages], isPaidLineOpen(code)
    local ends = phase == "presale" and terms.from or phase == "runs" and terms.till or terms.ranked_till
    if phase ~= "runs" then waiting = 0 end
    return { IconId = terms.icon, BackType = terms.style, Progress01 = stage.have / stage.need,
        ProgressText = { Value = stage.have .. "/" .. stage.need }, AvailableRewardsCount = tostring(waiting),
        ShowAvailableRewardsCount = waiting > 0, CooldownText = countdown(ends),
        ClaimButton = waiting > 0 and { IsVisible = true, Text = { Key = "pc_claim" } } or nil,
        FormButtonCooldownText = countdown(ends), ProgressTotal = world.get("user", "resources", terms.resource),
        Presale = phase == "presale" and presaleOf(code) or nil,
        MicroPass = { Code = code, ProgressResourceName = terms.resource, ProgressIcon = terms.icon,
            Name = { Key = "micro_pass_" .. terms.name }, Description = { Key = "micro_pass_about_" .. terms.name },
            DescriptionItems = phase == "runs" and goalsOf(terms) or nil,
            TopSquadsButtonText = { Key = "micro_pass_squads" },
            CooldownText = { Format = phase == "presale" and "micro_pass_begins" or "offer_ends",
                             Values = { tostring(ends) } },
            EndDate = phase == "ranked" and terms.ranked_till or terms.till,
            TopCooldown = terms.ranked_till and { EventFinishedText = { Key = "micro_pass_ranked" },
                Cooldown = phase == "ranked" and terms.ranked_till or terms.till } or nil,
            EventForPlayerEndedByTopCooldown = phase == "ranked",
            CurrentItemIndex = place, FirstAvalilableToClaimRewardIndex = first,
            PaidLineBought = isOpenLine, AllRewardsClaimed = left == 0, ProgressMaxed = not current, Rewards = rows,
            ArtBackground = terms.background, ArtBackgroundColor = terms.background_color,
            HarryUpUnlockPaidLinePrompt = not isOpenLine and { Title = { Key = "micro_pass_hurry" },
                Message = countdown(terms.till) } or nil,
            UnlockPaidLineData = { Title = { Key = "micro_pass_paid_line" }, BoughtText = { Key = "pc_activated" },
                ActionButton = { IsVisible = not isOpenLine,
                    Text = { Format = "micro_pass_open_line", Values = { cost(terms.paid_line) } } } },
            UnlockLevelDeduvaeCost = phase == "runs" and current and
                { Format = "micro_pass_fill", Values = { cost(fillCost(stage)) } } or nil } }
end

function zo.getMicroPassButton(_, question)
    return { Button = buttonOf(question.microPassCode, question.at) }
end

function zo.getMicroPassesButtons(_, question)
    local buttons = {}
    for _, code in ipairs(sortedKeys(global_config.micro_passes)) do
        buttons[#buttons + 1] = buttonOf(code, question.at)
    end
    return { Buttons = buttons }
end

local function refusalOfClaim(code, line, at)
    if not runs(code, at) then return "ds_event_is_over" end
    local number = claimedKeys[line] and state(code, claimedKeys[line]) + 1
    local stage = number and stagesOf(code)[number]
    if not stage then return "pass_all_taken" end
    if line == paid and not isPaidLineOpen(code) then return "micro_pass_line_closed" end
    return not isOpen(stage) and "micro_pass_stage_not_full" or nil
end

function zo.microPassCanClaimReward(_, question)
    local refusal = refusalOfClaim(question.microPassCode, question.type, question.at)
    return { error = refusal and { Key = refusal } or nil }
end

function zo.getFillProgressMessageBoxData(_, question)
    local stages, current = stagesOf(question.microPassCode)
    if not current then return { Error = { Key = "pass_all_taken" } } end
    return { MessageBoxData = { Title = { Key = "micro_pass_fill_title" },
        Description = { Format = "micro_pass_fill_question", Values = { cost(fillCost(stages[current])) } },
        YesButton = { IsVisible = true, Text = { Key = "ds_yes" } } } }
end

function zo.getMicroPassResourceReceivedEffectData(_, question)
    for _, terms in pairs(global_config.micro_passes) do
        if terms.resource == question.resourceId then
            return { ResourceIconId = terms.icon, ResourceName = { Key = "micro_pass_" .. terms.name },
                     Count = { Value = "+" .. math.tointeger(question.count) } }
        end
    end
end

-- Who has rewards waiting hears of it six hours before the end.
function zo.getLocalPushesData(_, question)
    local pushes = {}
    for _, button in ipairs(zo.getMicroPassesButtons(nil, question).Buttons) do
        local at = button.MicroPass.EndDate - 21600
        if button.ShowAvailableRewardsCount and at > question.at then
            pushes[#pushes + 1] = { At = at, Message = { Key = "micro_pass_push" } }
        end
    end
    return { Pushes = pushes }
end

-- What a payment brings.
function rules.deliverPresaleOffer(_, command)
    local code = command.microPassCode
    if phaseOf(code, command.at) ~= "presale" or state(code, "presale") > 0 then return { code = "bad action" } end
    local offer = record("micro_passes", code).presale.offers[command.offer]
    if not offer then return { code = "bad action" } end
    world.set("micro_passes", code, "presale", command.offer)
    for _, reward in ipairs(offer.gives) do
        local refusal = giveReward(table.unpack(reward))
        if refusal then return refusal end
    end
end

local function keepRewards(code)
    local stages = stagesOf(code, true)
    for line = free, isPaidLineOpen(code) and paid or free do
        local number = state(code, claimedKeys[line]) + 1
        while stages[number] and isOpen(stages[number]) do
            keepUnclaimed(table.unpack(stages[number][line]))
            world.set("micro_passes", code, claimedKeys[line], number)
            number = number + 1
        end
    end
end

-- A pass begins with its first stage full.
function rules.startMicroPasses(_, command)
    for _, code in ipairs(sortedKeys(global_config.micro_passes)) do
        local terms = record("micro_passes", code)
        if state(code, "from") ~= 0 and not runs(code, command.at) then keepRewards(code) end
        if command.at >= terms.from and command.at < terms.till and not began(code) and
            centerLevel() >= terms.from_center then
            local bonus = state(code, "presale") > 0 and terms.presale.bonus or 0
            world.update("micro_passes", code,
                         { from = terms.from, claimed_free = 0, claimed_paid = 0, paid_line_bought = 0, presale = 0 })
            world.set("user", "resources", terms.resource, terms.stages[1][1] + bonus)
        end
    end
end

-- A battle counts from its begin on, and not by the dates of today: it may be reckoned in the next week.
local function ranAt(code, at)
    local terms, from = record("micro_passes", code), state(code, "from")
    return at >= from and at < from + terms.till - terms.from
end

function rules.gainMicroPassResources(_, command)
    if command.pvp ~= 1 then return end
    local began = tonumber(command.opponent_world_created_at) or command.at
    local stars = math.max(0, math.min(tonumber(command.stars) or 0, 5))
    local victory = tonumber(command.victory) == 1 and 1 or 0
    for _, code in ipairs(sortedKeys(global_config.micro_passes)) do
        local terms = record("micro_passes", code)
        if ranAt(code, began) then
            world.add("user", "resources", terms.resource, stars * terms.each_star + victory * terms.each_victory)
        end
    end
end

function rules.claimMicroPassReward(_, command)
    local code, line = command.microPassCode, command.type
    local refusal = refusalOfClaim(code, line, command.at)
    if refusal then return { code = refusal } end
    local number = state(code, claimedKeys[line]) + 1
    world.set("micro_passes", code, claimedKeys[line], number)
    return giveReward(table.unpack(stagesOf(code)[number][line]))
end

function rules.fillMicroPassStage(_, command)
    local code = command.microPassCode
    if not runs(code, command.at) then return { code = "ds_event_is_over" } end
    local stages, current = stagesOf(code)
    local stage = stages[current]
    if not stage then return { code = "pass_all_taken" } end
    local price = fillCost(stage)
    world.add("user", "resources", record("micro_passes", code).resource, stage.need - stage.have)
    return pay("spice", price)
end

function rules.unlockMicroPassPaidLine(_, command)
    local code = command.microPassCode
    if not runs(code, command.at) then return { code = "ds_event_is_over" } end
    if isPaidLineOpen(code) then return { code = "pass_line_is_active" } end
    world.set("micro_passes", code, "paid_line_bought", 1)
    return pay("spice", record("micro_passes", code).paid_line)
end
