-- Micro passes: like the season pass, but for some days. On each line the rewards are taken in their order.

local free, paid = 0, 1
local notAvailable, available, received, lockedWithoutPaidLine = 0, 1, 2, 3
local claimedKeys = { [free] = "claimed_free", [paid] = "claimed_paid" }

local function state(code, key) return world.get("micro_passes", code, key) end
local function countdown(at) return { Format = "inventory_time_left", Values = { tostring(at) } } end
local function cost(count) return count .. " <sprite name=deduva>" end
local function isPaidLineOpen(code) return state(code, "paid_line_bought") == 1 end

local function runs(code, at)
    local terms = record("micro_passes", code)
    return terms and at >= terms.from and at < terms.till and state(code, "from") == terms.from
end

-- The stages with the progress that each has, and the number of the one that fills now.
local function stagesOf(code)
    local terms, found, current = record("micro_passes", code), {}
    local left = world.get("user", "resources", terms.resource)
    for number, stage in ipairs(terms.stages) do
        local need = stage[1]
        found[number] = { have = math.max(0, math.min(left, need)), need = need,
                          [free] = stage[2], [paid] = stage[3] }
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

local function buttonOf(code, at)
    if not runs(code, at) then return end
    local terms, stages, current = record("micro_passes", code), stagesOf(code)
    local rows, waiting, left, first = {}, 0, 0, -1
    for number, stage in ipairs(stages) do
        local item = { RewardId = number, Free = rewardOf(code, free, number, stage),
                       Paid = rewardOf(code, paid, number, stage),
                       ProgressData = { HaveProgress = stage.have, NeedProgress = stage.need,
                                        Progress01 = stage.have / stage.need } }
        for _, reward in ipairs({ item.Free, item.Paid }) do
            if reward.status ~= received then left = left + 1 end
            if reward.status == available then
                waiting = waiting + 1
                if first < 0 then first = number - 1 end
            end
        end
        rows[number] = { PassItem = item }
    end
    rows[#rows + 1] = { TopSquadsItem = { Id = terms.resource, ResourceIcon = terms.icon, ShowProgress = true,
        RankText = { Key = "micro_pass_place" }, SquadText = { Key = "micro_pass_squad" },
        TopGeneratedAt = { Key = "micro_pass_ranked_at" } } }
    local stage = stages[current or #stages]
    local isOpenLine = isPaidLineOpen(code)
    return { IconId = terms.icon, BackType = terms.style, Progress01 = stage.have / stage.need,
        ProgressText = { Value = stage.have .. "/" .. stage.need }, AvailableRewardsCount = tostring(waiting),
        ShowAvailableRewardsCount = waiting > 0, CooldownText = countdown(terms.till),
        FormButtonCooldownText = countdown(terms.till), ProgressTotal = world.get("user", "resources", terms.resource),
        MicroPass = { Code = code, ProgressResourceName = terms.resource, ProgressIcon = terms.icon,
            Name = { Key = "micro_pass_" .. terms.name }, Description = { Key = "micro_pass_about_" .. terms.name },
            TopSquadsButtonText = { Key = "micro_pass_squads" },
            CooldownText = { Format = "offer_ends", Values = { tostring(terms.till) } }, EndDate = terms.till,
            CurrentItemIndex = (current or #stages) - 1, FirstAvalilableToClaimRewardIndex = first,
            PaidLineBought = isOpenLine, AllRewardsClaimed = left == 0, ProgressMaxed = not current, Rewards = rows,
            HarryUpUnlockPaidLinePrompt = not isOpenLine and { Title = { Key = "micro_pass_hurry" },
                Message = countdown(terms.till) } or nil,
            UnlockPaidLineData = { Title = { Key = "micro_pass_paid_line" }, BoughtText = { Key = "pc_activated" },
                ActionButton = { IsVisible = not isOpenLine, Text = { Value = cost(terms.paid_line) } } },
            UnlockLevelDeduvaeCost = current and { Format = "micro_pass_fill", Values = { cost(fillCost(stage)) } }
                or nil } }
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

-- A pass begins with its first stage full.
function rules.startMicroPasses(_, command)
    for _, code in ipairs(sortedKeys(global_config.micro_passes)) do
        local terms = record("micro_passes", code)
        if command.at >= terms.from and command.at < terms.till and state(code, "from") ~= terms.from then
            world.update("micro_passes", code,
                         { from = terms.from, claimed_free = 0, claimed_paid = 0, paid_line_bought = 0 })
            world.set("user", "resources", terms.resource, terms.stages[1][1])
        end
    end
end

function rules.gainMicroPassResources(_, command)
    local stars = math.max(0, math.min(tonumber(command.stars) or 0, 5))
    local victory = tonumber(command.victory) == 1 and 1 or 0
    for _, code in ipairs(sortedKeys(global_config.micro_passes)) do
        local terms = record("micro_passes", code)
        if runs(code, command.at) then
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
