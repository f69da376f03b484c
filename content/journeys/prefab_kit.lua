-- situation: collector
-- A prefab kit upgrades an extractor at once: its builder is free again, and the server lets the player collect.
-- cannot bear work: it would take the builder
wait_for_base()
local news = "UIFormMessages/#UINewItemNotification" -- of a letter; it slides over the buttons
wait_for_object(news)
wait_until("its end", function() return not sees(news) end)
local mine = object_of(30300)
local code, builders = world("map", mine, "code"), has("builders")
take_action(30300, "upgrade", mine)
tap("UIFormInfoAndUpgrade/#InventoryUpgradeInstantlyButton")
tap("UIFormMessageBox/#Yes")
expect_soon("the extractor", function() return world("map", mine, "code") end, code + 1)
expect_soon("its state", function() return world("map", mine, "state") end, 2)
expect("builders", has("builders"), builders)
command("collect", mine, {})
wait_until_sent()
