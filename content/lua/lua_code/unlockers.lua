-- An unlocker makes the things that name it available for a time. The world remembers until when. One that hides them
-- keeps them out of all lists but those of their own.

local week = 604800
local sections = { [0] = "units", "heroes", "items", "heroes_perks", "units_specials" }

local function activeTill(code, at)
    local unlocker = record("unlockers", code)
    return unlocker and unlocker.from <= at and at < unlocker.till and unlocker.till or nil
end

function zo.isUnlocked(_, question)
    local till = activeTill(question.unlockerCode, question.at)
    if not till then
        local unlocker = record("unlockers", question.unlockerCode)
        if not unlocker then return { Error = { Key = "practice_unknown_object" }, ShouldBeHiddenInGui = false } end
        local again = question.at + (unlocker.from - question.at) % week -- It comes each week.
        return { Error = { Format = "home_unlocker_is_over", Values = { tostring(again) } },
                 ShouldBeHiddenInGui = unlocker.hides or false }
    end
    return { Success = true, ActiveTill = till, ActiveTillText = { Key = "#@" .. till .. "##" } }
end

function zo.checkUnlocked(_, question)
    local thing = record(sections[question.configSection], question.code)
    if not thing then return { Error = { Key = "practice_unknown_object" } } end
    if not thing.UnlockerCode then return { Success = true } end
    return zo.isUnlocked(nil, { unlockerCode = thing.UnlockerCode, at = question.at })
end

function zo.getActiveUnlockers(_, question)
    local active = {}
    for _, code in ipairs(sortedKeys(global_config.unlockers)) do
        local till = activeTill(code, question.at)
        if till then active[#active + 1] = { Code = math.tointeger(code), ActiveTill = till } end
    end
    return { Unlockers = active }
end

-- Of the unlockers that have just changed, it names the units that can no longer be ordered.
function zo.getUnactiveUnlockersNotifications(_, question)
    local items = {}
    for _, section in ipairs(question.filterConfigSections) do
        local things = global_config[sections[section]]
        for _, code in ipairs(sortedKeys(things)) do
            local thing = things[code]
            local isOver = thing.level == 1 and holds(question.unlockersCodes, thing.UnlockerCode)
                and not activeTill(thing.UnlockerCode, question.at)
            if isOver then
                items[#items + 1] = { Title = { Key = "unit_" .. thing.class_id }, IconId = tostring(thing.class_id),
                                      Message = { Key = "unlocker_timer_finished" }, NotificationOnly = true }
            end
        end
    end
    return { Items = items }
end

function rules.resetUnlockers(_, command)
    for _, code in ipairs(sortedKeys(global_config.unlockers)) do
        world.set("unlockers", code, "active_till", activeTill(code, command.at) or 0)
    end
end
