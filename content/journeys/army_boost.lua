-- situation: collector
-- An item lets the army fight one level higher, and the checker finds the same battle. A battle offers it while the
-- laboratory could research more.
wait_for_map()
local laboratory = object_of(70100)
command("upgrade", laboratory, {})
finish(laboratory)
scan()
settle()
local level = "UIFormDeployUnits/#Card100/#LevelCounter"
expect("the marines' level", text_of(level), "2")
tap("UIFormBattleButtons/#InventoryArmyButton")
tap("UIFormMessageBox/#Yes")
settle()
picture("boosted")
expect("the marines' level", text_of(level), "3")
land_everybody(0, -17)
finish_battle()
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")
