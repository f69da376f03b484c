-- situation: outpost
-- An attack under a shield asks first, and shortens the shield as soon as somebody lands.
wait_for_map()
command("buy_shield", 0, { item_code = 1111511 })
local function shield() return world("user", "other", "shield") end
local ending = shield()
expect("a shield", ending > now(), true)
tap("UIFormBuilderBattleScanButton/Button")
wait_for_object("UIFormMessageBox/#Yes")
pass(1)
picture("shield_question")
tap("UIFormMessageBox/#Yes")
wait_for_battle("ready")
expect("the shield after the scan", shield(), ending)
deploy_army(-17)
pass(1)
expect("the shield in the battle", shield(), ending - 3600)
expect("attacks under the shield", world("user", "other", "last_scan_shield_counter"), 1)
