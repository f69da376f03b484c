-- situation: veteran
-- The player asks his squad for a fragment of a module, and a mate gives it. Then he gives one to a mate.
wait_for_map()
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl")
pass(2)
tap("UIFormSquadControl/#CardsRequestSmallButton")
wait_for_object("UIFormSelectSkinnable")
pass(2)
tap("UIFormSelectSkinnable/#ModulesTab")
pass(1)
tap("UIFormSelectSkinnable/#Modules/#Skin")
wait_for_object("UIFormSelectFragments")
pass(2)
tap("UIFormSelectFragments/#Second")
wait_until("a mate gives one",
           function() return text_of("UIFormSquadControl/#ChatScrollList/#DonateProgressTextSprite") == "1/5" end, 20)
wait_for_object("UIFormSquadControl/#ChatScrollList/#DonateButton", 60)
pass(1)
tap("UIFormSquadControl/#ChatScrollList/#DonateButton")
wait_until("the mate has it", function()
    return text_of("UIFormSquadControl/#ChatScrollList/#FragmentsSentThisRequest") == "This request: 1/1"
end, 10)
wait_until_sent()
