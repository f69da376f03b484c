-- The scripted tutorials. The client asks these functions whether one should begin, and plays the steps of the answer:
-- src/scripting/tutorial/LuaTutorialData.h tells what a step can hold. The lessons of the start follow one another. How
-- far the player has come stands in his world, so a lesson that was cut off begins anew.

local function isDone() return model_get("user", "tutor", "completed") ~= 0 end
local function lesson() return get_client_value("tutorial", "lesson") end

local duru, engineer = 1, 4 -- AvatarType
local hud = { "UIFormResources", "UIFormPlayer", "UIFormShopButton", "UIFormShop", "UIFormSelectedObject",
              "UIFormUniversalBox", "UIFormOpenObjectEffect", "UIFormBuilderBattleScanButton" }

local battle = { "UIFormDeployUnits", "UIFormResourcesInBattle", "UIFormAttackTimer", "UIFormPlayer", "UIFormWait",
                 "UIFormBattleResult", "UIFormBattleResultModern" } -- no way to other opponents

local function says(who, key) return { Avatar = who, Message = { Key = key } } end
local forever = 1e9 -- seconds; a step waits for the player, or for what cuts it off
local function press(target) -- All else is dim and deaf until the player has pressed it.
    return { Arrow = { Target = target, Persistent = true, BacklayerAlpha = 0.5,
                       LockedOnCompleted = true }, -- until the next arrow or adviser shows
             -- Whoever thinks it over in the lessons of the start would lose all buttons with the arrow.
             TimeLimit = isDone() and 120 or forever, StartDelay = 0.2 }
end
function tutorialKeepsCaption() end
local function pressAtHome(target) -- He may have opened a window just before the adviser spoke.
    local step = press(target)
    step.RootToolRemoveChildTool = true
    return step
end
local function pressBelow(key, target) -- The words stand over the arrow, where an adviser would hide the place.
    local step = press(target)
    step.Arrow.Label, step.Arrow.LabelUpdateFunction = { Key = key }, { Function = "tutorialKeepsCaption" }
    return step
end
local function pressAbove(target) -- The arrow comes from below, since the window's title stands over the place.
    local step = press(target)
    step.Arrow.Direction = "Bottom"
    return step
end
local function tell(who, key) return { Message = says(who, key), TimeLimit = forever } end
local function call(name, params) return { Execute = { Function = name, Params = params } } end

function tutorialKeepLesson(params)
    set_client_value("tutorial", "lesson", params.lesson)
    set_client_value("start_tutor", "step", params.lesson) -- He is flown to his base only before the first.
end
function tutorialCommand(params) execute_action(params.name, 40101, -1, 1, {}) end
function tutorialUnits()
    for _, id in ipairs(model_get_keys("map", "")) do
        if model_get("map", id, "code") // 100 == 501 then
            return execute_action("build_tutorial_units", 40101, -1, 1, { factory_id = tonumber(id) })
        end
    end
end

local lessons = {}

lessons[0] = function()
    return { { VisibleForms = hud, Message = says(duru, "tutorial_welcome"), SkipButton = true, TimeLimit = forever },
             tell(engineer, "tutorial_engineer") }
end

local function firstObjectOf(class)
    for _, id in ipairs(model_get_keys("map", "")) do
        if model_get("map", id, "code") // 100 == class // 100 then return id end
    end
end
local function objectWith(code)
    for _, id in ipairs(model_get_keys("map", "")) do
        if model_get("map", id, "code") == code then return id end
    end
end
local function at(class) return "obj." .. firstObjectOf(class) end

function tutorialHasCollected(change)
    return { Value = change.p2 == "minerals" and change.value > change.oldValue }
end

lessons[1] = function() -- what the mine has gathered
    return { { VisibleForms = hud, RootToolRemoveChildTool = true }, tell(engineer, "tutorial_mine"),
             { Arrow = { Target = at(30300), BacklayerAlpha = 0.5, FinishFunction = { Function = "tutorialHasCollected" } },
               TimeLimit = forever },
             { StartDelay = 1.5 } } -- He sees them arrive.
end

lessons[2] = function() -- a cannon
    if firstObjectOf(10100) then return { { VisibleForms = hud }, tell(engineer, "tutorial_cannon") } end
    return { { VisibleForms = hud }, { RootToolRemoveChildTool = true, StartDelay = 0.5 },
             tell(engineer, "tutorial_shop"), pressAtHome("UIFormShopButton.Button"), pressAbove("UIFormShop.Defences"),
             { ScrollTo = { Target = "any.UIFormShop.10100" }, StartDelay = 0.4 },
             press("UIFormShop.10100.Price"), pressBelow("tutorial_place", "10100_accept"),
             { RootToolRemoveChildTool = true }, tell(engineer, "tutorial_cannon") }
end

lessons[3] = function() -- pirates raid the base, and he watches
    local raiders = {}
    for i = 0, 3 do raiders[i + 1] = { Code = "101", At = i * 400, X = i * 2 - 3, Y = -18 } end -- as many as one cannon stops
    return { { VisibleForms = hud },
             { RootToolRemoveChildTool = true, StartDelay = 0.5,
               CameraFocus = { Target = at(40100), Persistent = true, Speed = 3 },
               LockTouches = { Value = true, Duration = 1.5 } },
             tell(duru, "tutorial_raid"), call("tutorialCommand", { name = "begin_raid" }),
             call("tutorialKeepLesson", { lesson = 4 }), { DemoReplay = { Units = raiders, Length = 15000 } },
             { StartDelay = 20 } } -- The raid cuts it off.
end

local function lessonOfTheRaid()
    if isDone() or lesson() ~= 4 then return nil end
    local function calls(who, key, seconds)
        local line = says(who, key)
        line.BottomText, line.ShowMaxDuration = { Value = " " }, seconds
        return line
    end
    return { Id = "start_raid", Type = 0,
             Steps = { { VisibleForms = { "UIFormCutScene" }, FinishCondition = { Type = 0 }, TimeLimit = forever },
                       { Message = calls(engineer, "tutorial_watch", 3), TimeLimit = forever },
                       -- Between the two lines nothing hides the raiders.
                       { Message = calls(duru, "tutorial_fight", 5), TimeLimit = forever, StartDelay = 5 },
                       { StartDelay = forever } } }
end

-- The button itself finds nobody before the end of the tutorial.
function tutorialScan()
    execute_action("scan", 40101, -1, 1, { pvp = 1, force_name = "Wick" })
    set_client_value("tutorial", "attacked", 1)
end

local function hasWon() return model_get("user", "stats", "win_attacks") > 0 end

lessons[4] = function() -- the way to a battle, until he has won one
    if hasWon() then return { { VisibleForms = hud, StartDelay = 0.5 }, tell(duru, "tutorial_victory") } end
    local hasTried = get_client_value("tutorial", "attacked") ~= 0
    return { { VisibleForms = hud }, { RootToolRemoveChildTool = true, StartDelay = 0.5 },
             tell(duru, hasTried and "tutorial_again" or "tutorial_defended"),
             tell(engineer, hasTried and "tutorial_again_army" or "tutorial_army"), call("tutorialUnits"),
             pressAtHome("UIFormBuilderBattleScanButton.Button"), call("tutorialScan"),
             { StartDelay = 20 } } -- The battle cuts it off; without one the lesson begins anew.
end

local function lessonOfTheBattle()
    if isDone() or lesson() ~= 4 then return nil end
    local ghosts, landings = {}, {}
    for i = 0, 2 do ghosts[i + 1] = { Code = 101, At = i * 700, X = i * 2 - 2, Y = -15, Lifetime = 2500 } end
    for i = 0, 1 do landings[i + 1] = { At = 20000 + i * 500, X = i * 2 - 1, Y = -15 } end -- a hint; the rest is his
    local steps = { { VisibleForms = battle, Message = says(engineer, "tutorial_deploy"), TimeLimit = forever } }
    if get_client_value("tutorial", "crosshair") == 0 then -- No clock runs here.
        steps[2] = tell(engineer, "tutorial_crosshair")
        steps[3] = call("tutorialLearned", { name = "crosshair" })
    end
    steps[#steps + 1] = { PseudoDeploy = { Duration = 4000, Units = ghosts },
                          AutoDeploy = { DeployDataItems = landings }, TimeLimit = forever }
    steps[#steps + 1] = { StartDelay = forever } -- The forms stay until he has left.
    return { Id = "start_battle", Type = 0, Steps = steps }
end

local isNameAsked = false -- since his base was loaded

lessons[5] = function() -- a gift, and the base is his
    isNameAsked = true
    local steps = { { VisibleForms = hud, RootToolRemoveChildTool = true } }
    local function add(step) steps[#steps + 1] = step end
    local hasBox = model_get("user", "tutor", "box") ~= 0
    if not hasBox then
        add(tell(duru, "tutorial_gift"))
        add(call("tutorialCommand", { name = "tutorial_gift" }))
    end
    if not hasBox or model_get("boxes", "inventory", "first_box") > 0 then
        add({ OpenBox = { BoxId = "first_box" }, TimeLimit = forever })
    end
    add(tell(duru, "tutorial_farewell"))
    add(call("tutorialCommand", { name = "finish_tutorial" }))
    add(call("tutorialCommand", { name = "ask_name" }))
    return steps
end

-- What comes after an adviser's line needs a moment to show, and a second tap would open something else meanwhile.
-- `pause` is how many seconds that lasts; without one, it ends with what comes.
local function withoutGaps(steps, pause)
    local result = {}
    for place, step in ipairs(steps) do
        result[#result + 1] = step
        local following = steps[place + 1]
        if step.Message and following and (following.Message or following.Arrow) then
            result[#result + 1] = { LockTouches = { Value = true, Duration = pause } }
        end
    end
    return result
end

function tutorialOfTheStart()
    local steps = not isDone() and lessons[lesson()]
    if not steps then return nil end
    steps = withoutGaps(steps())
    local isPassed, next = lesson() ~= 4 or hasWon(), lesson() + 1
    if isPassed and lessons[next] then steps[#steps + 1] = call("tutorialKeepLesson", { lesson = next }) end
    return { Id = "start_" .. lesson(), Steps = steps, NextTutorial = "tutorialOfTheStart", Type = 0 }
end

-- ---- Later lessons, each once, for whoever has gone through those of the start

function tutorialLearned(params) set_client_value("tutorial", params.name, 1) end

local function once(name, ...)
    if not isDone() or lesson() == 0 or get_client_value("tutorial", name) ~= 0 then return nil end
    local steps = { ... }
    steps[#steps + 1] = call("tutorialLearned", { name = name })
    return { Id = name, Steps = steps, Type = 0 }
end

local function onceBegun(name, ...) -- Any tap elsewhere ends an arrow, so this counts as learned from its start.
    local lesson = once(name, ...)
    if lesson then table.insert(lesson.Steps, 1, table.remove(lesson.Steps)) end
    return lesson
end

local function invite(target) -- He may do something else.
    return { Arrow = { Target = target }, TimeLimit = 30 }
end

local function wayToBuild(category, class, ...) -- through that section of the shop, if he follows
    local steps = { ... }
    for _, step in ipairs({ invite("UIFormShopButton.Button"), pressAbove("UIFormShop." .. category),
                            { ScrollTo = { Target = "any.UIFormShop." .. class }, StartDelay = 0.4 },
                            press("UIFormShop." .. class .. ".Price"), { LockTouches = { Value = false } } }) do
        steps[#steps + 1] = step
    end
    return table.unpack(steps)
end

local function advice(key)
    return { Message = { Avatar = engineer, Message = { Key = key }, AddAsFirst = true }, TimeLimit = forever }
end
local function tapOn(object)
    return { Arrow = { Target = "obj." .. object, CameraFocus = { Speed = 2 } }, TimeLimit = 30 }
end
local function canPay(item) return model_get("user", "resources", item.BuildResource) >= item.BuildCost end
local function has(class, count) return model_get("user", "buildings", tostring(class)) >= count end

local tasksButton = { Arrow = { Target = "UIFormTasksButton.Button", Direction = "Left" }, TimeLimit = 20 }
local doubleTap = 0.4 -- seconds
local function lead(name, ...) return { Id = name, Steps = withoutGaps({ ... }, doubleTap), Type = 4 } end

local savings = lead("savings", advice("tutorial_savings"))
local patience = lead("patience", advice("tutorial_patience"))

local function lessonOfUpgrade(name, class, text)
    local object = firstObjectOf(class)
    if not object then return nil end
    if model_get("map", object, "state") ~= 2 then return patience end
    if not canPay(record("items", model_get("map", object, "code") + 1)) then return savings end
    return lead(name, advice(text), tapOn(object), press(class .. "_upgrade"), { LockTouches = { Value = false } },
                { Arrow = { Target = "UIFormInfoAndUpgrade.UpgradeButton" }, TimeLimit = 60 }) -- He may think it over.
end

-- Leads through `section` of the shop to a new building of `class`, until he has `count` of them.
local function lessonOfBuilding(name, section, class, count, text)
    if has(class, count) then return nil end
    if not canPay(record("items", class + 1)) then return savings end
    return lead(name, wayToBuild(section, class, advice(text)))
end

-- The way to each of the first tasks (quests.json) until it is done, or what it still waits for.
local ways
ways = {
    ["301"] = function() return lessonOfBuilding("reactor", "Resources", 30100, 2, "tutorial_reactor") end,
    ["302"] = function()
        local factory, units, wanted = firstObjectOf(50100), model_get("user", "units", "count"), 20
        if not factory or units >= wanted then return nil end
        if units + model_get("map", factory, "line") >= wanted then return patience end
        return lead("units", advice("tutorial_units"), tapOn(factory), press("50100_order"),
                    { LockTouches = { Value = false } })
    end,
    ["303"] = function() return lessonOfUpgrade("center1", 40100, "tutorial_center") end,
    ["304"] = function() return lessonOfBuilding("hero", "Army", 46200, 1, "tutorial_hero") end,
    ["308"] = function() return lessonOfBuilding("drones", "Drones", 80100, 1, "tutorial_drones") end,
    ["309"] = function()
        local rest = objectWith(500211) -- of smugglers; its name stands above it
        local goal = { Arrow = { Target = rest and "obj." .. rest, Direction = "Bottom" }, StartDelay = 2.5,
                       TimeLimit = 30 }
        return ways["302"]() or lead("map", advice("tutorial_map"), invite("UIFormBattleButton.Button"), goal)
    end,
    ["305"] = function() return lessonOfUpgrade("storage", 30400, "tutorial_storage") end,
    ["306"] = function()
        return ways["302"]() or -- Nobody is sent to fight without his soldiers.
               lead("raids", advice("tutorial_raids"), invite("UIFormBuilderBattleScanButton.Button"))
    end,
    ["307"] = function() return lessonOfUpgrade("center2", 40100, "tutorial_outpost") end
}

-- The player begins it with the button at the top.
function getInboxTutorial()
    if not isDone() then return nil end
    for task, findWay in pairs(ways) do -- One of them runs at a time.
        if model_get("quests", task, "status") == 1 then return findWay() end
    end
    for task in pairs(ways) do
        if model_get("quests", task, "status") == 2 and model_get("quests", task, "reward") == 0 then
            return lead("reward", advice("tutorial_reward"), tasksButton)
        end
    end
end

function getTutorialOnWorldChange(change)
    if change.p0 ~= "user" or change.p1 ~= "buildings" or change.p2 ~= "10100" or change.value < 2 then return nil end
    local lessonOfTowers = once("towers", tell(engineer, "tutorial_towers"))
    if lessonOfTowers then lessonOfTowers.Type = 2 end
    return lessonOfTowers
end

-- The map of space names the spaceport that an asteroid lacks, and sends the player home.
function tutorialForgetSpaceport() set_client_value("can_start_harvester_tutorial", "recommended_ach_id", 0) end

local function lessonOfTheSpaceport()
    local class = get_client_value("can_start_harvester_tutorial", "recommended_ach_id")
    if class == 0 then return nil end
    return { Id = "spaceport", Type = 2,
             Steps = withoutGaps({ wayToBuild("Resources", class, call("tutorialForgetSpaceport"),
                                              tell(engineer, "tutorial_spaceport")) }, doubleTap) }
end

-- Something may have covered the question for his name, such as a new session.
local function lessonOfTheName()
    if isNameAsked or not isDone() or lesson() == 0 or get_user_name() ~= "" then return nil end
    isNameAsked = true
    return { Id = "name", Steps = { call("tutorialCommand", { name = "ask_name" }) }, Type = 0 }
end

-- Whoever has just got his name is shown where his tasks are.
local function lessonOfTheTasks() return onceBegun("tasks", tasksButton) end

local function lessonOfFullStores() -- Prizes fill them above their limits.
    for _, good in ipairs({ "minerals", "uranium" }) do
        if model_get("user", "resources", good) > model_get("user", "limits", good) then
            return once("full_stores", tell(engineer, "tutorial_full_stores"))
        end
    end
end

local function lessonOfTheTree() -- It stands outside the first view of the base. A newcomer has enough to learn.
    local tree, center = model_get("special_event", "data", "object_id"), model_get("user", "upgrades", "40100")
    return tree ~= 0 and center > 40101 and onceBegun("tree", tell(engineer, "tutorial_tree"), tapOn(tree)) or nil
end

local function lessonOfOrders() -- A hero who learns or heals has no card there.
    for _, id in ipairs(model_get_keys("heroes", "")) do
        local state = model_get("map", tostring(model_get("heroes", id, "heroplace_id")), "state")
        if state ~= 3 and state ~= 4 then return once("orders", tell(engineer, "tutorial_orders")) end
    end
end

function onToolChanged(question)
    if question.toolName == "" then isNameAsked = false end
    if question.toolName == "MainBuilderTool" then
        return tutorialOfTheStart() or lessonOfTheName() or lessonOfTheSpaceport() or lessonOfTheTasks() or
               lessonOfFullStores() or lessonOfTheTree()
    end
    if question.toolName == "ReplayTool" then return lessonOfTheRaid() end
    if question.toolName == "DeployTool" then
        return lessonOfTheBattle() or once("crosshair", tell(engineer, "tutorial_crosshair")) or lessonOfOrders()
    end
    if question.toolName == "TopTool" then return once("ranks", tell(duru, "tutorial_ranks")) end
end

function getTutorialByTimer() return tutorialOfTheStart() end
