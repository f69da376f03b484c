-- Every place that tells of a battle, read as a player reads it. They must agree with each other, and with what he owns
-- afterwards. He fights without heroes here: these heal by themselves, whatever a screen lists.

local panel, result, row, replay = "UIFormResourcesInBattle/#", "UIFormBattleResultModern/#",
    "UIFormScanAndHistory/#Attack", "UIFormPlayingReplay/#"
local goods = { minerals = "Minerals", uranium = "Uranium", gold_ore = "GoldOre" }
local heroes = { ["6000"] = true, ["6100"] = true, ["6200"] = true, ["6300"] = true, ["9200"] = true }

local function signed_number_in(name) return number_in(name) * (text_of(name):find("-", 1, true) and -1 or 1) end

-- "12/14": so many were lost of those who came.
local function losses_in(name)
    local lost = 0
    for count in texts_of(name):gsub("<[^>]*>", ""):gmatch("(%d+)/%d+") do lost = lost + count end
    return lost
end

local function add_loot(told, label, counter)
    told.label = text_of(label)
    for good, name in pairs(goods) do told[good] = number_in(counter:format(name)) end
    return told
end

local function read_panel()
    return add_loot({ stars = count_of(panel .. "StarsAnimator", "Objects"),
                      percent = number_in(panel .. "DamageCounter/#Counter") },
                    panel .. "LootLabel", panel .. "%sEarnedCounter/#Counter")
end

local lost_in_replay
local function read_replay()
    return add_loot({ stars = count_of(replay .. "StarsAnimator", "Objects"),
                      percent = number_in(replay .. "DamageCounter/#Counter"), lost = lost_in_replay },
                    replay .. "LootLabel", replay .. "%sGained/#Counter")
end

local function read_result()
    local has_won = sees(result .. "VictoryScreen")
    local screen = result .. (has_won and "VictoryScreen" or "DefeatScreen")
    local told = { stars = count_of(screen, "Lit"), percent = number_in(result .. "Damage"),
                   fame = signed_number_in(screen .. "/#Trophies/#Count"), lost = 0,
                   more = texts_of(screen .. "/#Rewards") }
    for good, name in pairs(goods) do told[good] = number_in(screen .. "/#" .. name .. "/#Count") end
    -- A card without a number stands for one.
    told.lost = count_of(result .. "LostUnitsRoot", "Loss")
    for count in texts_of(result .. "LostUnitsRoot"):gmatch("x(%d+)") do told.lost = told.lost + count - 1 end
    return told
end

-- Of the first row. The army may take more than one page.
local function read_report()
    local told = { stars = count_of(row .. "/#Lit", "Stars"), fame = signed_number_in(row .. "/#ResultText") }
    for good, name in pairs(goods) do told[good] = number_in(row .. "/#" .. name .. "/#Value") end
    told.lost = losses_in(row .. "/#Army")
    while sees(row .. "/#RightScrollButton") do
        tap(row .. "/#RightScrollButton")
        settle(5)
        told.lost = told.lost + losses_in(row .. "/#Army")
    end
    return told
end

-- It reads what stands there between the end of the battle and the next screen. The last words count: stars are lit, and
-- numbers grow. The army of a replay goes as soon as it is over.
local function read_until(is_gone, shown, read)
    local last
    wait_until("the end of \"" .. shown .. "\"", function()
        if is_gone() then return true end
        local is_over = battle_stage() == "over"
        if not is_over and read == read_replay then lost_in_replay = losses_in(replay .. "LostUnitsGrid") end
        if is_over and sees(shown) then last = read() end
    end, 400)
    expect("what " .. last.stars .. " stars bring", last.label, last.stars > 0 and "Loot gained" or "Loot with a star")
    if last.stars == 0 then
        for good in pairs(goods) do last[good] = 0 end
    end
    return last
end

function expect_agreement(place, told, known)
    for _, key in ipairs({ "stars", "percent", "minerals", "uranium", "gold_ore", "fame", "lost" }) do
        if told[key] and known[key] then expect(place .. ": " .. key, told[key], known[key]) end
    end
end

-- What he owns that a battle changes
function holdings()
    local held = { fame = world("user", "stats", "fame"), lost = units_owned() + gifts() }
    for good in pairs(goods) do held[good] = has(good) end
    return held
end

function changes_since(before)
    local changes = holdings()
    for key, held in pairs(changes) do changes[key] = held - before[key] end
    return changes
end

local function expect_changes(before, told, lost)
    wait_until_sent()
    local changes = changes_since(before)
    expect("the units that he lacks", -changes.lost, lost)
    changes.lost = nil
    expect_agreement("what has changed at home", changes, told)
end

-- His units land, and then those that his squad has given. The panel and the result tell the same.
function fight_and_compare(y, ends_early)
    local landed, first = 0, land_first(y)
    for class in army_in_battle():gmatch("%d+") do
        if class == first then
            first = nil
        elseif not heroes[class] then
            expect("the deploy of a " .. class, try_deploy(tonumber(class), landed * 5 % 13 - 6, y), true)
            landed = landed + 1
            coroutine.yield()
        end
    end
    try_deploy(45200, 0, y) -- Missions leave them at home.
    local damage = "UIFormSquadWarDamageDone/#" -- It comes first in a war.
    wait_for_object(panel .. "LootLabel")
    if ends_early then
        wait_until("a star", function() return sees("UIFormBattleButtons/#EndBattleButton") end, 300)
        surrender()
    end
    local last = read_until(function() return sees(result .. "OkButton") or sees(damage .. "Trigger") end,
                            panel .. "LootLabel", read_panel)
    if sees(damage .. "Trigger") then tap_on(damage .. "Bar", damage .. "Trigger") end
    wait_for_object(result .. "OkButton")
    settle(30)
    local told = read_result()
    expect_agreement("the panel's last words", last, told)
    return told
end

-- A battle that is ready, until he has its loot. It gives what its result has told. He may end it with the first star, and
-- a rest point then brings back all that has fallen.
function compare_battle(y, wait_until_back, ends_early)
    local before = holdings()
    local told = fight_and_compare(y, ends_early)
    if ends_early then tap(result .. "ReinforceLossBtn") end
    tap(result .. "OkButton")
    if wait_until_back then wait_until_back() else wait_for_return() end
    expect_changes(before, told, ends_early and 0 or told.lost)
    return told
end

-- A new session begins while the result shows, as after a refused command.
function compare_interrupted_battle(y)
    local before = holdings()
    local told = fight_and_compare(y)
    restart()
    wait_for_map()
    expect_changes(before, told, told.lost)
end

-- The last one on him. What the raiders took lay in his mines, too, so his stores alone do not tell how much it was.
function compare_raid()
    local before = holdings()
    restart()
    wait_for_object("UIFormLastAttacks/#Ok")
    settle()
    local lost = {}
    for good, name in pairs(goods) do lost[good] = number_in("UIFormLastAttacks/#Lost" .. name .. "/#Value") end
    tap("UIFormLastAttacks/#Ok")
    local changes = changes_since(before)
    for good, count in pairs(lost) do
        expect("whether the " .. good .. " that he lacks were told", count >= -changes[good], true)
    end
    lost.fame = changes.fame
    compare_report("Defences", lost)
    wait_for_return()
end

-- The newest of his attacks, or of the raids on him, and its replay. The reports stay open.
function compare_report(sheet, told)
    if not sees("UIFormScanAndHistory") then tap("BattleLog") end
    tap("UIFormScanAndHistory/=" .. sheet)
    wait_for_object(row .. "/#ReplayButton")
    settle()
    local report = read_report()
    expect_agreement("the report", report, told)
    for key, value in pairs(told) do report[key] = value end
    compare_replay(row .. "/#ReplayButton", report)
end

function compare_replay(button, told)
    lost_in_replay = 0
    tap(button)
    wait_for_battle("running")
    set_battle_speed(4)
    local last = read_until(function() return sees("UIFormPlayAgain/#Home") end, replay .. "LootLabel", read_replay)
    -- The list of losses goes in the moment in which the battle ends, and with it the last who fall.
    local missing = (told.lost or last.lost) - last.lost
    if missing > 0 and missing <= 2 then last.lost = told.lost end
    expect_agreement("the replay's end", last, told)
    settle()
    tap("UIFormPlayAgain/#Home")
end

-- Of the newest attack in the report of a war
function compare_war_report(form, told)
    local attack = form .. "/#Attack/#"
    wait_for_object(attack .. "ReplayButton")
    settle(60)
    expect_agreement("the war's report", { stars = count_of(attack .. "StarsAnimator", "Objects"),
                                           percent = number_in(attack .. "StarsAnimatorLabelText") }, told)
    compare_replay(attack .. "ReplayButton", told)
end

-- He holds his own base against waves, and the result tells what he saw last.
function compare_defence()
    local defence, last = "UIFormCampaignDefence/#"
    wait_until("the end of the waves", function()
        if sees(result .. "OkButton") then return true end
        if sees(defence .. "DamageCounter") then
            last = { stars = count_of(defence .. "StarsAnimator", "Objects"),
                     percent = number_in(defence .. "DamageCounter/#Counter") }
        end
    end, 400)
    settle(30)
    local told = read_result()
    told.stars = math.max(told.stars, sees(result .. "DefeatScreen") and last.stars or 0)
    expect_agreement("what he saw last", last, told)
end
