-- situation: camp
-- A player without an army is refused a battle, and led to his factory.
wait_for_base()
tap("UIFormBattleButton/Button")
pass(3)
tap("UIFormCampaignAsteroidsButtons/#FightButton")
look("UIFormMessageBox", "refused")
tap("UIFormMessageBox/#Yes")
look("UIFormUnitsLimit/#Marker", "arrow")
tap("UIFormUnitsLimit/Button")
look("UIFormArmyManagement/#Factories/#Glow", "led")
tap("UIFormArmyManagement/#Factories")
look("UIFormOrderUnits", "factory")
