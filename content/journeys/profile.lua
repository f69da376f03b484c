-- situation: settled
wait_for_map()

-- What others see of the player, and how well his command center is armed.
tap("ViewProfileBtn")
wait_for_object("CommandCenterButton")
tap("CommandCenterButton")
wait_for_object("UIFormCommandCenter")
expect("the center's ratings are known", text_of("Attack/#Value") ~= "0.00", true)
tap("UIFormCommandCenter/#Close")

-- A medal explains itself, and a hero has his card.
tap("SquadTournamentWidget/#Face")
wait_for_object("UIFormUserProfile/#InfoPopup/Root")
tap("Heroes/#Button")
wait_for_object("UIFormInfoAndUpgrade")
