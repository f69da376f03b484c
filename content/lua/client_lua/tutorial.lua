-- The scripted tutorials. The client asks these functions whether one should begin, and plays the steps of the answer:
-- src/scripting/tutorial/LuaTutorialData.h tells what a step can hold. The lessons of the start follow one another. How
-- far the player has come stands in his world, so a lesson that was cut off begins anew.

local function isDone() return model_get("user", "tutor", "completed") ~= 0 end
local function lesson() return get_client_value("tutorial", "lesson") end

local duru, engineer = 1, 4 -- AvatarType
local hud = { "UIFormResources", "UIFormPlayer", "UIFormShopButton", "UIFormShop", "UIFormSelectedObject",
              "UIFormUniversalBox", "UIFormOpenObjectEffect" }

local function says(who, key) return { Avatar = who, Message = { Key = key } } end
local function press(target, key, direction) -- All else is dim until the player has pressed it.
    local advice = key and { Avatar = engineer, Message = { Key = key }, BottomText = { Value = " " }, Alignment = 2,
                             BlockTouch = false }
    return { Arrow = { Target = target, Direction = direction, Persistent = true, BacklayerAlpha = 0.5 },
             Message = advice, TimeLimit = 600,
             StartDelay = 0.4 } -- The window before it may still close, and would take the adviser along.
end
local function tell(who, key) return { Message = says(who, key), TimeLimit = 600 } end
local function call(name, params) return { Execute = { Function = name, Params = params } } end

function tutorialKeepLesson(params) set_client_value("tutorial", "lesson", params.lesson) end
function tutorialCommand(params) execute_action(params.name, 40101, -1, 1, {}) end

local lessons = {}

lessons[0] = function()
    return { { VisibleForms = hud, Message = says(duru, "tutorial_welcome"), SkipButton = true, TimeLimit = 600 },
             tell(engineer, "tutorial_engineer") }
end

lessons[1] = function() -- a cannon
    return { { VisibleForms = hud, RootToolRemoveChildTool = true, StartDelay = 0.5 },
             press("UIFormShopButton.Button", "tutorial_shop"), press("UIFormShop.Defences"),
             press("UIFormShop.10100"), press("10100_accept", "tutorial_place"),
             { RootToolRemoveChildTool = true }, tell(engineer, "tutorial_cannon") }
end

lessons[2] = function() -- a gift, and the base is his
    return { { VisibleForms = hud, Message = says(duru, "tutorial_gift"), TimeLimit = 600 },
             call("tutorialCommand", { name = "tutorial_gift" }),
             { OpenBox = { BoxId = "supply_box" }, TimeLimit = 600 }, tell(duru, "tutorial_farewell"),
             call("tutorialCommand", { name = "finish_tutorial" }) }
end

function tutorialOfTheStart()
    local steps = not isDone() and lessons[lesson()]
    if not steps then return nil end
    steps = steps()
    if lessons[lesson() + 1] then steps[#steps + 1] = call("tutorialKeepLesson", { lesson = lesson() + 1 }) end
    return { Id = "start_" .. lesson(), Steps = steps, NextTutorial = "tutorialOfTheStart", Type = 0 }
end

function onToolChanged(question)
    if question.toolName == "MainBuilderTool" then return tutorialOfTheStart() end
end

function getTutorialByTimer() return tutorialOfTheStart() end
function getTutorialOnWorldChange(_) return nil end
function getInboxTutorial() return nil end
