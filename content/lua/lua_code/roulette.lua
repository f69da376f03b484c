-- The wheel of fortune. What the next spin wins follows from how many there were: the wheel must know it before the
-- command runs.

local week = 604800

local function section(code) return "roulette|" .. code end
local function stat(code, key) return world.get(section(code), "stats", key) end
local function isWon(code, place) return world.get(section(code), "won", place) == 1 end
local function icon(count) return count .. " <sprite name=deduva>" end
local function countdown(format, at) return { Format = format, Values = { tostring(at) } } end

-- Its weeks begin on Mondays.
local function endOf(at) return ((at - 4 * 86400) // week + 1) * week + 4 * 86400 end

local function returnOf(code)
    local last = stat(code, "last_reset_at")
    return math.min(last + record("roulettes", code).seconds, endOf(last))
end

local function look(prize)
    prize = grownReward(prize)
    return zo.getRewardWidgetModel(nil, { type = prize[1], code = prize[2], count = prize[3] })
end

-- The place of the prize that comes next; none when all are won.
local function drawn(code)
    local prizes, total = record("roulettes", code).prizes, 0
    for place, prize in ipairs(prizes) do
        if not isWon(code, place) then total = total + prize[4] end
    end
    if total == 0 then return end
    local left = rnd(stat(code, "resets") * 100 + stat(code, "spins") + 1, 0, 1000000) % total
    for place, prize in ipairs(prizes) do
        if not isWon(code, place) then
            left = left - prize[4]
            if left < 0 then return place end
        end
    end
end

local function videosLeft(code) return record("roulettes", code).videos - stat(code, "videos") end

-- None when all prizes are won. Only what has come back by itself brings a free spin.
local function costOf(code)
    local place = stat(code, "spins") + 1
    return record("roulettes", code).costs[place == 1 and stat(code, "renewed") == 1 and 2 or place]
end

function zo.getRouletteV2ButtonsData(_, question)
    local buttons = {}
    for _, code in ipairs(sortedKeys(global_config.roulettes)) do
        if centerLevel() >= record("roulettes", code).from_center then
            buttons[#buttons + 1] = {
                Code = code, Icon = "ui_icon_roulette", IsActive = true,
                Cooldown = countdown("inventory_time_left", endOf(question.at)),
                ActiveTill = endOf(question.at), ResetRewardsTime = returnOf(code) }
        end
    end
    return buttons
end

function zo.getRouletteV2Data(_, question)
    local code = question.RouletteCode
    local terms, spins, prizes, bonus = record("roulettes", code), stat(code, "spins"), {}, {}
    if not terms then return end
    for place, prize in ipairs(terms.prizes) do
        prizes[place] = { Key = tostring(place), Widget = look(prize), Recieved = isWon(code, place) }
    end
    prizes[#prizes].Settings = { Icon = { Scale = { 115, 115, 100 }, Position = { 0, 4, 0 } } } -- the main prize
    for place, entry in ipairs(terms.bonus) do
        bonus[place] = { Widget = look(entry.prize), Recieved = spins >= entry.spins, Count = {
            Current = { Value = tostring(math.min(spins, entry.spins)) }, Max = { Value = "/" .. entry.spins } } }
    end
    local cost = costOf(code)
    return { Name = { Key = "ds_roulette_title" }, Info = { Key = "rc_roulette_event_desc" },
        EndsAt = countdown("roulette_ends", endOf(question.at)), Rewards = prizes,
        SpinButton = { IsVisible = cost ~= nil, Code = code, NotificationEnabled = cost == 0,
            Text = cost and cost > 0 and { Format = "roulette_spin_for", Values = { icon(cost) } }
                or { Key = "roulette_spin_free" } },
        AdsSpinButton = question.canUseAds and videosLeft(code) > 0 and cost and cost > 0 and
            { IsVisible = true, Text = { Key = "roulette_spin_for_video" } } or nil,
        AdsSpinCount = { Format = "roulette_videos_left", Values = { tostring(videosLeft(code)) } },
        Bonus = { Header = { Key = "roulette_bonus" }, Rewards = bonus },
        TopReward = { Header = { Key = "rc_roulette_mian_reward_title" }, Reward = prizes[#prizes],
                      Description = { Key = isWon(code, #prizes) and "roulette_top_won" or "roulette_top_about" } },
        Resets = stat(code, "resets") > 1 and -- The first prizes count as renewed, too.
            { Format = "roulette_resets", Values = { tostring(stat(code, "resets") - 1) } } or nil,
        Reset = { Button = spins > 0 and { IsVisible = true, Text = {
                      Format = "roulette_reset", Values = { icon(terms.reset_cost) } } } or nil,
                  At = countdown("roulette_returns", returnOf(code)) },
        RouletteIsOver = not cost and { Key = "rc_roulette_complete" } or nil }
end

function zo.rouletteSpinRandom(_, question)
    local place = drawn(question.RouletteCode)
    if not place then return { Error = { Key = "rc_roulette_complete" } } end
    return { Result = { RouletteKey = section(question.RouletteCode), RewardKey = tostring(place) } }
end

function rules.spinRoulette(_, command)
    local code = command.RouletteCode
    local terms = record("roulettes", code)
    local place = terms and drawn(code)
    local byVideo = command.UseAds == 1
    if not place or byVideo and videosLeft(code) <= 0 then return { code = "bad action" } end
    if byVideo then world.add(section(code), "stats", "videos", 1) end
    local cost, spins = costOf(code), stat(code, "spins") + 1
    world.set(section(code), "stats", "spins", spins)
    world.set(section(code), "won", place, 1)
    local refusal = firstOf(pay("spice", byVideo and 0 or cost),
                            giveReward(table.unpack(grownReward(terms.prizes[place]))))
    for _, entry in ipairs(terms.bonus) do
        if entry.spins == spins then refusal = refusal or giveReward(table.unpack(grownReward(entry.prize))) end
    end
    return refusal
end

-- The prizes come back by themselves after a time, with a free spin and videos, and at once for deduvas. Without a code it
-- is about all roulettes. Two timers may ask at the same moment, and nobody pays for a wheel that he has not turned.
function rules.resetRoulettes(_, command)
    for _, code in ipairs(sortedKeys(global_config.roulettes)) do
        local isDue = command.at >= returnOf(code)
        if isDue or command.RouletteCode == code and stat(code, "spins") > 0 then
            for place in ipairs(record("roulettes", code).prizes) do world.set(section(code), "won", place, 0) end
            world.update(section(code), "stats",
                         { resets = stat(code, "resets") + 1, spins = 0, renewed = isDue and 0 or 1 })
            if isDue then world.update(section(code), "stats", { last_reset_at = command.at, videos = 0 }) end
            local refusal = not isDue and pay("spice", record("roulettes", code).reset_cost)
            if refusal then return refusal end
        end
    end
end
