-- situation: settled
-- A squad invites the player; he joins by the letter's button, its commander writes to him, and a mate greets him.
wait_for_map()
tap("UIFormInboxButton/#Button")
wait_for_object("UIFormMVVMInbox/=Join")
pass(2)
tap("UIFormMVVMInbox/=Join")
wait_until_sent()
pass(2)
tap("UIFormMVVMInbox/#Close")
pass(2)
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl/#MenuButton")
expect("his squad", text_of("UIFormSquadControl/#Title"), "First Light")
wait_for_object("UIFormSquadControl/#ChatScrollList/#MenuButton") -- The greeting is the only line there.
