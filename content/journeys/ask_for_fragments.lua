-- situation: veteran
-- The player asks his squad for the last fragment of a module, a mate gives it, and the module is assembled. Then he
-- gives one to a mate.
wait_for_map()
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl")
pass(2)
tap("UIFormSquadControl/#CardsRequestSmallButton")
wait_for_object("UIFormSelectSkinnable")
pass(2)
tap("UIFormSelectSkinnable/#ModulesTab")
pass(1)
tap("UIFormSelectSkinnable/=Rapid Fire")
wait_for_object("UIFormSelectFragments")
pass(2)
set_speed(1) -- The mate answers within seconds.
tap("UIFormSelectFragments/#Second")
wait_until("a mate gives one",
           function() return text_of("UIFormSquadControl/#ChatScrollList/#DonateProgressTextSprite") == "1/5" end, 20)
expect_soon("the module's level", function() return world("cards", 22, "code") end, 2201)
wait_for_object("UIFormSquadControl/#ChatScrollList/#DonateButton", 60)
pass(1)
tap("UIFormSquadControl/#ChatScrollList/#DonateButton")
wait_until("the mate has it", function()
    return text_of("UIFormSquadControl/#ChatScrollList/#FragmentsSentThisRequest") == "This request: 1/1"
end, 10)
wait_until_sent()
