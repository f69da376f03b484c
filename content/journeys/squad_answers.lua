-- situation: settled
-- The player applies to a squad that takes people only so, and is let in. Then the letter of another squad can't take him
-- away, and stays.
wait_for_map()
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSearchJoinCreateSquad/#SearchSquadButton")
settle()
tap("UIFormSearchJoinCreateSquad/#SearchSquadButton")
settle()
tap("UIFormSearchJoinCreateSquad/#SearchNoResultsYetInput")
pass(1)
type_text("Ember")
tap("UIFormSearchJoinCreateSquad/#MessagePanelSearchSquadButton")
join_first_squad()
wait_for_object("UIFormMessages/=Your application has been sent", 10)
tap("UIFormSquadInfo/#Close")
settle()
tap("UIFormSearchJoinCreateSquad/#Close")
wait_until("he is let in", function() pass(5) return squad_name() == "Ember Watch" end, 60)

announce("bad action") -- He is told why.
tap("UIFormInboxButton/#Button")
wait_for_object("UIFormMVVMInbox/=Join")
settle()
tap("UIFormMVVMInbox/=Join")
wait_for_object("UIFormMessages/=You are in a squad already. Leave it first.", 10)
wait_until("the letter is still there", function() return sees("UIFormMVVMInbox/=Join") end, 10)
settled_picture("invitation_stays")
expect("his squad", squad_name(), "Ember Watch")
