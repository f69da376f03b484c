-- situation: outpost
-- A research is begun, refuses a second one, is cancelled, begun again and hurried.
-- cannot bear hurry: it cancels a research that runs
-- cannot bear work: it counts the experience
-- cannot bear levels: each brings experience, too
wait_for_base()
local laboratory = object_of(70100)
command("upgrade", laboratory)
finish(laboratory)
pass(3)
take_action(70100, "upgrade_unit")
local function entry(class) return "UIFormLaboratoryResearch/#" .. class end
local function researched() return world("map", laboratory, "upgrade_class") end
look("UIFormLaboratoryResearch", "laboratory")
tap("UIFormLaboratoryResearch/#PerksButton")
look("UIFormLaboratoryResearch", "perks")
tap("UIFormLaboratoryResearch/#UnitsButton")
tap(entry(100))
look("UIFormInfoAndUpgrade", "card")

local function begin()
    tap("UIFormInfoAndUpgrade/#UpgradeButtonHolder")
    wait_until("the research", function() return researched() == 100 end)
    wait_until_closed("UIFormInfoAndUpgrade")
end
local function open_details()
    tap(entry(100))
    look("UIFormInfoAndUpgrade/#FinishNow", "details")
end
local uranium, code = has("uranium"), world("user", "upgrades", 100)
begin()
local paid = uranium - has("uranium")
look("UIFormLaboratoryResearch", "researching")
tap(entry(200))
pass(0.5)
expect("a card while another research runs", sees("UIFormInfoAndUpgrade"), false)
open_details()
tap("UIFormInfoAndUpgrade/#UnitUpgradingCancelButton")
tap("UIFormMessageBox/#Yes")
wait_until("half of the price", function() return has("uranium") == uranium - paid + paid // 2 end)
wait_until_closed("UIFormInfoAndUpgrade")

local experience = world("user", "stats", "exp")
tap(entry(100))
wait_until("the experience that the research brings", function()
    return text_of("UIFormInfoAndUpgrade/#ExperienceCounter") == "+5 XP"
end)
begin()
open_details()
tap("UIFormInfoAndUpgrade/#FinishNow")
tap("UIFormMessageBox/#Yes")
wait_until("the next level", function() return world("user", "upgrades", 100) == code + 1 end)
expect("the experience", world("user", "stats", "exp"), experience + 5)
wait_until_sent()
