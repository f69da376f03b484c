-- situation: hive
-- A zerg evolves in the hive's chamber: this is begun, cancelled, begun again and hurried.
local bug = 3400
fly_to_hive()
local chamber = object_of(96100)
local function evolving() return world("map", chamber, "upgrade_class") end
for _, building in ipairs({ object_of(45000), chamber }) do
    command("upgrade", building)
    finish(building)
end
tap_place("chamber")
tap("96100_upgrade_unit")
look("UIFormEvolution", "chamber")
tap("UIFormEvolution/#Zerg/#Button")
look("UIFormZergUnitInfo", "zerg")
tap("UIFormZergUnitInfo/#Evolve")
wait_until("the evolution", function() return evolving() == bug end)
wait_until_closed("UIFormZergUnitInfo")
look("UIFormEvolution", "evolving")
tap("UIFormEvolution/#Zerg/#Button")
look("UIFormZergUnitInfo", "running")
tap("UIFormZergUnitInfo/#Cancel")
tap("UIFormMessageBox/#Yes")
wait_until("the end of it", function() return evolving() == 0 end)
wait_until_closed("UIFormZergUnitInfo")

tap("UIFormEvolution/#Zerg/#Button")
look("UIFormZergUnitInfo", "again")
tap("UIFormZergUnitInfo/#Evolve")
wait_until_closed("UIFormZergUnitInfo")
tap("UIFormEvolution/#Zerg/#Button")
look("UIFormZergUnitInfo", "running again")
tap("UIFormZergUnitInfo/#FinishNow")
tap("UIFormMessageBox/#Yes")
wait_until("its next level", function() return world("user", "upgrades", bug) == bug + 2 end)
wait_until_sent()
