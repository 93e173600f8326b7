/*
 * Makes a player stronger in many ways through requests to the servers, then sends them a profile
 * with an invented power and level and reads it back. What returns must equal the level and battle
 * power that PlayerHelper works out on the game's side, so both sides have to count each source of
 * strength alike. The order of the requests matters: materials come first, and a thing is owned or
 * unlocked before it is raised or worn.
 */
namespace Varno.Game.Tests;

public sealed class StrengthTests : ServedGame
{
    [Fact]
    public void The_servers_know_how_strong_a_player_is_whatever_his_game_says()
    {
        const int Moth = 1, Fly = 2, Helmet = 14, Card = 2, Cloth = 100001, Practice = 7, Solder = 100011, Second = 5, Third = 3;
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[40].n_TOTAL_RANKEXP);
        // A large stock of each kind of material lets the requests below be paid for, so that none
        // is refused for want of items.
        foreach (ITEM_TABLE item in Data.ITEM_TABLE_DICT.Values.Where(i => i.n_TYPE is (int)ItemType.Material or (int)ItemType.Shard or (int)ItemType.Consumption || i.n_ID is 1 or Practice)) Give(RewardType.Item, item.n_ID, 100_000);
        foreach (int weapon in new[] { Second, Third }) Give(RewardType.Weapon, weapon);
        (int hero, int main) = (Me.StandbyChara, Me.MainWeaponID);

        Ask(new WeaponAddExpReq { WeaponID = main, ItemConsumptionList = [new() { ItemID = Cloth, Amount = 700 }] });
        // The row for star 0 is the step that a weapon without stars takes next.
        Ask(new WeaponUpgradeStarReq { WeaponID = main, UpgradeId = Tables.GetStarTable(StarTableType.Weapon, main, 0)!.n_ID });
        Ask(new WeaponExpertTransferReq { WeaponID = main, TransferAmount = 20_000 });
        // Each kind is practised to a different depth, one step for kind 1, two for kind 2 and so
        // on, so that mixing up two kinds can change the total.
        for (sbyte kind = 1; kind <= WeaponGrowth.Practices; kind++)
            Ask(new WeaponExpertUpReq { WeaponID = main, ExpertType = kind, UpgradeIDList = [.. WeaponGrowth.Steps(Data.UPGRADE_TABLE_DICT.Values, Data.WEAPON_TABLE_DICT[main], 0).Take(kind).Select(step => step.n_ID)] });
        // The bench slot has to be opened before a weapon can be put into it.
        Ask(new UpgradeBenchSlotReq { BenchID = Tables.GetBackupTable(1, 0)!.n_ID });
        Ask(new SetBenchWeaponReq { BenchSlot = 1, WeaponID = Second });
        // Both chips are raised alike, but only Moth gets a star and is put into the weapon, so
        // the comparison also covers a chip that is owned and not worn.
        foreach (int chip in new[] { Moth, Fly })
        {
            Ask(new UnlockChipReq { ChipID = chip });
            Ask(new UpgradeLevelChipReq { ChipID = chip, ItemConsumptionList = [new() { ItemID = Solder, Amount = 30 }] });
            for (int i = 0; i < 3; i++) Ask(new AnalyseChipReq { ChipID = chip });
        }
        Ask(new UpgradeStarChipReq { ChipID = Moth });
        Ask(new EquipChipReq { ChipID = Moth, AddWeaponIDList = [new() { WeaponID = main }] });
        // The new piece gets its own id from the server, and wearing and enhancing it both go by
        // that id, not by the item's.
        int piece = Ask(new ComposeEquipmentReq { EquipItemID = Helmet }).EquipmentInfo!.EquipmentID;
        Ask(new EquipEquipmentReq { EquipmentID = piece });
        Ask(new PowerUpEquipmentReq { EquipmentID = piece, EnhanceLv = 4 });
        Give(RewardType.Card, Card);
        // The request wants the number of the owned copy, which is the key in dicCard, and not the
        // card's id.
        Ask(new EquipCardReq { CharacterID = hero, CharacterCardSlot = 1, CardSeqID = Net.dicCard.Keys.First() });
        Ask(new FSUnlockReq { TableDataID = Tables.GetFinalStrikeTable(1, 1)!.n_ID });
        Ask(new FSLevelUpReq { TableDataID = Tables.GetFinalStrikeTable(1, 1)!.n_ID });
        Ask(new CharacterUnlockSkinReq { CharacterId = hero, SkinId = Data.SKIN_TABLE_DICT.Values.First(look => look.n_MAINID == hero && look.n_UNLOCK_COUNT > 0).n_ID });
        Ask(new GalleryUnlockReq { GalleryIDList = [Data.GALLERY_TABLE_DICT.Values.First(row => row.n_TYPE == (int)GalleryType.Weapon && row.n_MAINID == main && row.n_CONDITION == (int)GalleryCondition.FirstGet).n_ID] });

        Until(() => VarnoGameManager.Instance.IsLogin, 60);
        string me = GameServerService.Instance.PlayerIdentify;
        // If the servers kept these figures as they were sent, the last assertion would fail.
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQSetPlayerHUD(1, "", JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = me, m_Power = 999_999_999, m_Level = 99 })));
        string seen = "";
        // The handler has to be in place before the question is sent, or a quick answer could be
        // missed.
        SignalDispatcher.Instance.AddHandler(CC.RSGetPlayerHUD, answer => seen = ((RSGetPlayerHUD)answer!).PlayerHUD, isOnce: true);
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQGetPlayerHUD(me));
        Until(() => seen != "");
        SocketPlayerHUD hud = JsonHelper.Deserialize<SocketPlayerHUD>(seen)!;
        Assert.Equal((PlayerHelper.Instance.GetLV(), PlayerHelper.Instance.GetBattlePower()), (hud.m_Level, hud.m_Power));
    }
}
