-- situation: settled
-- An invasion leads a player without a squad to the squads. He joins one, and attacks.
fly_to_invasion()
tap("UIFormInvasionCampaignEvent/#AttackButton")
wait_for_object("UIFormSearchJoinCreateSquad/=View squad")
settle()
join_first_squad()
wait_for_object("UIFormSquadControl/#Close", 20)
settled_picture("joined")
expect("a place that his squad doesn't have yet", text_of("UIFormSquadControl/#EventPlaceCounter"), "Place -")
tap("UIFormSquadControl/#Close")
settled_picture("may_attack")
tap("UIFormInvasionCampaignEvent/#AttackButton")
wait_for_battle("ready")
