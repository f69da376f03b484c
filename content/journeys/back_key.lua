-- situation: war
-- Each press of the back key closes one window, or leads one step nearer to home; only at home it asks about leaving.
wait_for_base()
local function close(form, below)
    wait_for_object(form)
    settle()
    go_back()
    wait_until_closed(form)
    settle()
    if below then expect("whether " .. below .. " is still open", sees(below), true) end
end
local function leave_for(what, wanted)
    pass(2)
    rest(1) -- One map takes the other's place.
    go_back()
    wait_until("the way from " .. what, function() return sees(wanted) or sees("UIFormMessageBox") end, 60)
    expect("whether the game asks about leaving", sees("UIFormMessageBox"), false)
end
local home = "UIFormBattleButton/#Button"

tap("UIFormShopButton/Button")
settle()
tap("UIFormShop/#Defences")
close("UIFormShop")
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl")
settle()
tap("UIFormSquadControl/#SquadMenu")
close("UIFormSquadControl/#Menu", "UIFormSquadControl")
tap("UIFormSquadControl/#EventPlate/#Bar")
close("UIFormSquadTrophy", "UIFormSquadControl")
tap("UIFormSquadControl/#input")
type_text("Wait for me")
go_back() -- from the line alone
settle()
expect("what he has typed", text_of("UIFormSquadControl/#input/#Text"), "Wait for me")
close("UIFormSquadControl")
open_ways_to_earn()
tap("UIFormQuestControlManager/#SeeVideoButtons")
close("UIFormShowVideo", "UIFormQuestControlManager")
close("UIFormQuestControlManager")

tap("UIFormSquadButton/SquadWarButton")
wait_for_object("UIFormSquadWarMainMVVM")
leave_for("the map of the war", home)

command("visit", 0, { visit_name = "Kestrel" })
wait_for_object("UIFormVisit/#AsteroidMapButton")
pass(2)
tap("UIFormVisit/#AsteroidMapButton")
wait_for_object("UIFormAsteroidsMapInVisit/#ToAsteroidButton")
leave_for("another player's map", "UIFormVisit/#AsteroidMapButton")
leave_for("his base", home)

fly_to_hive()
tap_place("ziggurat")
wait_for_object("UIFormSelectRuzoz")
leave_for("the ziggurat", "UIFormRuzozBaseMain/#HomeButton")
leave_for("the hive", home)

be_attacked()
command("replay", 0, { replay_id = last_raid("id") })
wait_for_battle("running")
leave_for("a replay", home)

go_back()
wait_for_object("UIFormMessageBox")
go_back()
wait_until_closed("UIFormMessageBox")
