-- situation: veteran
-- A statue is sculpted, hurried and given back; a second one is placed on the base, and boosted for a time.
wait_for_base()
local lab = take_action(75100, "create")
local function part(name) return "UIFormTechLab/#" .. name end
local function sculpt()
    tap(part("Statue"))
    look("UIFormTechLab", "chosen")
    tap(part("CreateFinishButton"))
    wait_until("the work", function() return world("map", lab, "state") == 3 end)
    look("UIFormTechLab", "sculpting")
    local function is_done() return world("map", lab, "state") ~= 3 end
    tap_unless(is_done, part("CreateFinishButton"))
    tap_unless(is_done, "UIFormMessageBox/#Yes")
    look(part("DeployButton"), "finished")
end
look("UIFormTechLab", "choice")

local crystals = has("entity_fr")
sculpt()
tap(part("ReclaimButton"))
tap("UIFormMessageBox/#Yes")
wait_until("the crystal that comes back", function() return has("entity_fr") == crystals - 7 + 1 end)

sculpt()
local statue, buff = new_id(), world("buffs", 20011, "value")
tap(part("DeployButton"))
look("5000_accept", "preview")
tap("5000_accept")
wait_until("the statue", function() return world("map", statue, "code") == 5001 end)
expect("its buff", world("buffs", 20011, "value"), buff + 3)

take_action(5000, "statue_boost", statue)
settled_picture("boost")
tap("UIFormMessageBox/#Yes")
expect_soon("its buff while it is boosted", function() return world("buffs", 20011, "value") end, buff + 6)
expect("what counts beside the cap", world("buffs_boosts", 20011, "value"), 3)
settled_picture("boosted")
finish(statue)
wait_until("the end of the boost", function() return world("buffs", 20011, "value") == buff + 3 end)
expect("what is left of it", world("buffs_boosts", 20011, "value"), 0)

command("statue_boost", statue, {})
take_action(5000, "statue_reclaim", statue)
tap("UIFormMessageBox/#Yes")
expect_soon("the buff without it", function() return world("buffs", 20011, "value") end, buff)
expect("its boost", world("buffs_boosts", 20011, "value"), 0)
wait_until_sent()
