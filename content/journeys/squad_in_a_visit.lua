-- situation: invaded
-- What a member of a squad orders from another player's base is for his own squad building: that of the other player has
-- a number which stands for something else at home.
local function press(name)
    tap(name)
    settle()
end

wait_for_map()
command("visit", 0, { visit_name = "Thorne" })
wait_for_object("ViewProfileBtn")
settle()
press("ViewProfileBtn")
press("UIFormUserProfile/#Players") -- The list asks for his squad.
press("TopPlayersSheet/#Container")
press("UIFormTop/=Invite to squad")
wait_until_sent()
press("UIFormTop/#Close")
press("UIFormUserProfile/#Close")
press("UIFormVisit/#ReturnHomeButton")
wait_for_home()
