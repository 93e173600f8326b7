using Varno.Game.Heroes;
using Varno.Game.Rooms;

namespace Varno.Game.Tests;

public class StatusTests : Workshop
{
    private static StatusHelper Stats => StatusHelper.Instance;
    private static PlayerHelper Players => PlayerHelper.Instance;

    [Fact]
    public void A_weapon_has_its_level_star_and_experts()
    {
        Weapon(20, type: 4);
        WeaponInfo info = OwnWeapon(20, exp: 250, star: 4);
        Stars(StarTableType.Weapon, 20, (4, 0, 0), (5, 0, 0));
        for (int i = 1; i <= 9; i++) Data.UPGRADE_TABLE_DICT[i] = new() { n_ID = i, n_GROUP = 1, n_LV = i, n_ATK = i, n_HP = 1 };
        info.netExpertInfos = [new() { WeaponID = 20, ExpertType = 1, ExpertLevel = 8 }];

        // Level 3: 30 * 1.4 and 8 more from the expert, whose HP counts as power.
        WeaponStatus now = Stats.GetWeaponStatus(20);
        Assert.Equal((42, 50, 42 + 420 + 1), (now.nHP, now.nATK, now.nBattlePower));
        Assert.Equal(1, Players.GetCurrentWeaponExpertPower(info.netExpertInfos));
        // The next star, and three more expert levels of which there is one.
        Assert.Equal((45, 54), (Stats.GetWeaponStatus(20, bAddStar: true).nHP, Stats.GetWeaponStatus(20, bAddStar: true, AddProfs: [3]).nATK));
        // Health was never practised before.
        Assert.Equal(43, Stats.GetWeaponStatus(20, AddProfs: [0, 2]).nHP);
        // Level 10, but its owner has reached level 6, or another owner level 2.
        Assert.Equal((84, 28), (Stats.GetWeaponStatus(20, 700).nHP, Stats.GetWeaponStatusX(info, 700, NetplayerExp: 150).nHP));
        // Beyond all levels only the kind remains.
        WeaponStatus beyond = Stats.GetWeaponStatus(20, 100000);
        Assert.Equal((0, 4), (beyond.nHP, beyond.nWeaponType));
        Assert.Equal(0, Stats.GetWeaponStatus(21).nWeaponType);
    }

    [Fact]
    public void A_chip_counts_whole_only_in_a_weapon()
    {
        (VarnoConst.DISC_ANALYSE_1, VarnoConst.DISC_ANALYSE_5) = (10, 50);
        Weapon(20);
        Chip(5);
        OwnChip(5, exp: 250);
        // A tenth of 30 falls just short of 3 in single precision; every peer must get the same.
        Assert.Equal((0, 2), (Stats.GetChipStatus(5).nHP, Stats.GetChipStatus(5, bAddAnalyse: true).nHP));
        Net.dicChip[5].netChipInfo!.Analyse = 5;
        Assert.Equal((14, 14), (Stats.GetChipStatus(5).nDEF, Stats.GetChipStatus(5, bAddAnalyse: true).nDEF));
        Assert.Equal(15 + 150 + 75, Players.GetChipPower());

        Player.SubWeaponID = 20;
        OwnWeapon(20, chip: 5);
        Assert.Equal((30, 14), (Stats.GetChipStatus(5).nHP, Stats.GetChipStatusX(Net.dicChip[5], refbIsMainSubChip: false).nHP));
        Assert.Equal(30 + 300 + 150, Players.GetChipPower());
    }

    [Fact]
    public void A_player_is_the_sum_of_everything_owned()
    {
        Player.StandbyChara = 1;
        Player.MainWeaponID = 20;
        OwnHero(1);
        Weapon(20);
        OwnWeapon(20, exp: 250);
        // Gear: 100 HP, 10 defence, 3 luck, and 2 each from enhancement. What isn't worn doesn't count.
        Data.EQUIP_TABLE_DICT[30] = new() { n_ID = 30, n_PARTS = (int)EquipPartType.Head };
        Net.dicEquipEnhance[EquipPartType.Head] = new() { netPlayerEquipInfo = new() { Slot = 4, EnhanceLv = 2 } };
        Net.dicEquip[8] = new() { netEquipmentInfo = new() { EquipmentID = 8, EquipItemID = 30, Equip = 1, HpParam = 100, DefParam = 10, LukParam = 3 } };
        Net.dicEquip[9] = new() { netEquipmentInfo = new() { EquipmentID = 9, EquipItemID = 30, HpParam = 999 } };
        // The rack lends half of 30, in single precision 14.
        Weapon(21);
        OwnWeapon(21, exp: 250);
        Data.BACKUP_TABLE_DICT[1] = new() { n_SLOT = 1, n_SLOT_LV = 1, n_STATUS_RATE = 50 };
        Net.dicBenchWeaponInfo[1] = new() { netBenchInfo = new() { BenchSlot = 1, Level = 1, WeaponID = 21 } };
        Net.dicBenchWeaponInfo[2] = new() { netBenchInfo = new() { BenchSlot = 2, Level = 1 } };
        // A card of level 3 and star 2: 30 * 1.2 attack. A second hero's card doesn't count.
        Data.CARD_TABLE_DICT[40] = new() { n_ID = 40, f_PARAM_ATK = 1, f_RANKUP = 0.1f };
        Net.dicCard[400] = new() { netCardInfo = new() { CardSeqID = 400, CardID = 40, Exp = 250, Star = 2 } };
        Net.dicCharacterCardSlotInfo[1] = new() { [1] = new() { CharacterID = 1, CharacterCardSlot = 1, CardSeqID = 400 } };
        Net.dicCharacterCardSlotInfo[2] = new() { [1] = new() { CharacterID = 2, CharacterCardSlot = 1, CardSeqID = 400 } };
        Data.SKIN_TABLE_DICT[50] = new() { n_HP = 5 };
        Net.mmapSkin.Add(2, new() { CharacterID = 2, SkinId = 50 });
        // A final strike of 10, and galleries of level 1, 1 and 2.
        Data.FS_TABLE_DICT[60] = new() { n_ID = 60, n_FS_ID = 6, n_LV = 1, n_DEF = 10 };
        Stars(StarTableType.FinalStrike, 1, (0, 0, 0));
        Net.dicFinalStrike[6] = new() { netFinalStrikeInfo = new() { FinalStrikeID = 6, Level = 1 } };
        Net.galleryInfo.GalleryExpList.Add(new() { GalleryType = 3, Exp = 150 });

        PlayerStatus calm = Stats.GetPlayerStatusWithEquip(), armed = Stats.GetPlayerFinalStatus();
        Assert.Equal((6, 6, 3), (calm.nLV, calm.nDOD, calm.nLuck));
        Assert.Equal((60 + 4 + 102 + 14 + 5, 60 + 4 + 14 + 36, 60 + 4 + 12 + 10), (calm.nHP, calm.nATK, calm.nDEF));
        Assert.Equal((calm.nHP + 30, calm.nATK + 30, calm.nDEF), (armed.nHP, armed.nATK, armed.nDEF));
        Assert.Equal(armed.nHP + 10 * armed.nATK + 5 * armed.nDEF, Players.GetBattlePower());
        Assert.Equal((100 + 50, 2 + 10, 15 + 150), (Players.GetEquipPower(), Players.GetEquipEnhancePower(), Players.GetBackupWeaponAllPower()));
        Assert.Equal(30 + 300, Players.GetCurrentWeaponLvUpPower(Net.dicWeapon[20].netInfo!));
        // All final strikes grow by the same stars; the guide weighs each by its own.
        Assert.Equal(0, Players.GetFsPower());
        Stars(StarTableType.FinalStrike, 6, (0, 0, 0));
        Assert.Equal(50, Players.GetFsPower());
    }

    [Fact]
    public void A_room_member_is_told_by_their_settings()
    {
        Chip(5);
        Chip(6);
        VarnoConst.DISC_ANALYSE_1 = 10;
        Data.EQUIP_TABLE_DICT[30] = new() { n_ID = 30, n_PARTS = 4 };
        var setting = new NetSealBattleSettingInfo
        {
            SubWeaponInfo = { WeaponID = 20, Chip = 5 },
            TotalChipList = [new() { ChipID = 5, Exp = 950 }, new() { ChipID = 6, Exp = 950, Analyse = 1 }],
            EquipmentList = [new() { EquipmentID = 1, EquipItemID = 30, HpParam = 7 }],
            PlayerEquipList = [new() { Slot = 3, EnhanceLv = 9 }, new() { Slot = 4, EnhanceLv = 2 }],
            GalleryLevelList = [0, 5, 0, 7],
        };
        Assert.True(Players.ParserUnsealedBattleSetting(JsonHelper.Serialize(setting), out NetSealBattleSettingInfo? read));
        Assert.False(Players.ParserUnsealedBattleSetting("{\"ChipList\":", out _));
        var member = new Raw_MemberInfo("7", "Osk", 0, read);
        // The member's level 3 limits both chips: 30, and a tenth of it.
        Assert.Equal((32, 9), (Stats.GetMemberChipStatus(member, 250).nATK, Stats.GetMemberEquipStatus(member).nHP));
        // The weapon gallery that the member doesn't tell is the local player's.
        Assert.Equal(5 + 1 + 7, Stats.GetIllustrationStatus(read).nHP);
        Assert.Equal(0, Stats.GetIllustrationStatus(new NetSealBattleSettingInfo()).nHP);
    }

    [Fact]
    public void Rare_heroes_and_weapons_help_against_raid_bosses()
    {
        (VarnoConst.RAID_BONUS_CHARA_S, VarnoConst.RAID_BONUS_WEAPON_C) = (100, 7);
        foreach (int rarity in new[] { 2, 5 })
        {
            Hero(rarity, rarity);
            OwnHero(rarity, star: 2);
            Weapon(rarity, rarity);
            OwnWeapon(rarity, star: 3);
        }
        Assert.Equal(2 * 100 + 3 * 7, Players.GetRaidBossBonus());
    }
}
