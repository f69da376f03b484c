-- situation: outpost
-- The player hears of an attack, watches it, visits the attacker and takes his revenge, all by taps.
wait_for_map()
be_attacked()
restart()
wait_for_object("UIFormLastAttacks")
pass(3)
picture("last_attacks")
tap("UIFormLastAttacks/#Ok")

tap("BattleLog")
wait_for_object("UIFormScanAndHistory/#ReplayButton")
pass(3)
picture("battle_log")
tap("UIFormScanAndHistory/#ReplayButton")
wait_for_battle("running")
tap("SpeedButton")
tap("SpeedButton")
expect("the speed", text_of("SpeedButton/Text"), "x4")
pass(3)
picture("replay")
tap("UIFormPlayingReplay/#ReturnHomeButton")
wait_for_return()

-- The log is open again after a replay and after a visit.
tap("UIFormScanAndHistory/#MenuButton")
pass(0.5)
tap("UIFormScanAndHistory/#Menu/Entry")
wait_for_object("UIFormVisit")
pass(3)
picture("visit")
tap("UIFormVisit/#ReturnHomeButton")
wait_for_home()
tap("UIFormScanAndHistory/#RevengeButton", 20)
wait_until("the question of the shield, or the battle", function()
    return sees("UIFormMessageBox") or battle_stage() == "ready"
end)
if sees("UIFormMessageBox") then tap("UIFormMessageBox/#YesButton") end
wait_for_battle("ready")
