using Varno.Game.Weapons;
using Varno.Screens.Heroes;
using Varno.Screens.Stages;
using Varno.Screens.Weapons;

namespace Varno.Screens.Tests;

/// <summary>Long lists stay smooth, and weapons stand where the player expects them.</summary>
public class WeaponListTests : ScreenFixture
{
    [Fact]
    public void A_list_of_300_weapons_scrolls_without_allocating()
    {
        WEAPON_TABLE[] rows = [.. Data.WEAPON_TABLE_DICT.Values.Where(row => row.n_ENABLE_FLAG != 0)];
        for (int id = 1001; id <= 1300; id++)
        {
            WEAPON_TABLE like = rows[id % rows.Length];
            Data.WEAPON_TABLE_DICT[id] = new()
            {
                n_ID = id, n_TYPE = like.n_TYPE, n_RARITY = like.n_RARITY, s_ICON = like.s_ICON, w_NAME = like.w_NAME, n_UPGRADE = like.n_UPGRADE,
                n_ENABLE_FLAG = 1, n_UNLOCK_ID = like.n_UNLOCK_ID, n_UNLOCK_COUNT = like.n_UNLOCK_COUNT,
            };
            if (id % 3 != 0) Net.dicWeapon[id] = new() { netInfo = new() { WeaponID = id, Exp = 150 * (id - 1000), Star = (byte)(id % 6), Chip = (ushort)(id % 4) } };
        }
        WeaponMainUI page = Open<WeaponMainUI>("UI_WeaponMain", ui => ui.Setup());
        LoopScroll list = page.SceneObject.GetBelow<LoopScroll>()!;
        for (int i = 0; i < 4; i++) Scroll(i % 2 == 0 ? 3000 : -3000);

        // Clocks elsewhere wake once a second.
        Assert.InRange(Scroll(3000), 0, 8);

        int Scroll(float speed)
        {
            int frames = 0;
            for (int i = 0; i < 200; i++)
            {
                list.Velocity = new(0, speed);
                long before = GC.GetAllocatedBytesForCurrentThread();
                Frames();
                if (GC.GetAllocatedBytesForCurrentThread() != before) frames++;
            }
            return frames;
        }
    }

    [Fact]
    public void Before_a_battle_a_weapon_stands_among_those_to_choose_from()
    {
        EquipHelper.Instance.nWeaponSortType = (int)WeaponType.Launcher;   // the list's own filter hides them
        Open<GoCheckUI>("UI_GoCheck", ui => ui.Setup(Data.STAGE_TABLE_DICT.Values.First(), StageMode.Normal));
        WeaponInfoUI page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(Me.MainWeaponID, WeaponPage.Level));
        Assert.Equal((2, 2), (Net.dicWeapon.Count, Part<LoopScroll>(page, "strip").Total));
    }

    [Theory]
    [InlineData("MainBtn", true), InlineData("UnLockBtn", false)]
    public void Whoever_strikes_once_more_takes_no_weapon_into_another_hand(string button, bool isOwned)
    {
        const int Barrel = 5, Parts = 420000 + Barrel;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[10].n_TOTAL_RANKEXP);
        Give(isOwned ? RewardType.Weapon : RewardType.Item, isOwned ? Barrel : Parts, isOwned ? 1 : 20);
        (int, int) hands = (isOwned ? Barrel : Me.MainWeaponID, Me.SubWeaponID);
        WeaponInfoUI page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(Barrel, WeaponPage.About));
        Frames(60);
        page.LedTo = Part<Button>(page, button);
        foreach (string key in new[] { "Down", "Enter", "Enter" })
        {
            Keyboard.Feed(key, true);
            Frames(2);
            Keyboard.Feed(key, false);
            Frames(60);
        }
        Assert.True(Net.dicWeapon.ContainsKey(Barrel));
        Assert.Equal(hands, (Me.MainWeaponID, Me.SubWeaponID));
    }

    [Fact]
    public void A_weapon_that_rests_on_the_rack_comes_into_no_hand()
    {
        const int Resting = 5;
        Give(RewardType.Weapon, Resting);
        Net.dicBenchWeaponInfo[1] = new() { netBenchInfo = new() { BenchSlot = 1, Level = 1, WeaponID = Resting } };
        (int, int) hands = (Me.MainWeaponID, Me.SubWeaponID);
        WeaponInfoUI page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(Resting, WeaponPage.About));
        page.SceneObject.GetBelow<WeaponAboutPage>()!.OnEquipMainWeapon();
        SaysWhy();
        // Whoever chooses it before a battle goes the same way.
        VarnoGameManager.Instance.WeaponWield(Resting, WeaponWieldType.SubWeapon, null);
        SaysWhy();
        Assert.Equal(hands, (Me.MainWeaponID, Me.SubWeaponID));

        static void SaysWhy()
        {
            CommonUI why = Shown<CommonUI>("UI_CommonMsg");
            Assert.Contains(why.SceneObject.GetAllBelow<Text>(), text => text.Value == Texts.GetStr("BACKUP_WEAPON_EQUIP"));
            why.OnClickYes();
            Gone(why);
        }
    }

    [Fact]
    public void A_lost_line_takes_nothing_and_the_weapon_is_fed_once()
    {
        const int Cloth = 100001;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, 5000);
        Give(RewardType.Item, Cloth, 10);
        int weapon = Me.MainWeaponID;
        WeaponInfoUI page = Open<WeaponInfoUI>("UI_WEAPONINFO", ui => ui.Setup(weapon, WeaponPage.Level));
        FeedingPanel feeding = page.SceneObject.GetBelow<FeedingPanel>()!;
        feeding.SceneObject.GetBelow<AmountChooser>()!.OnMost();
        string server = GameServerService.Instance.ServerUrl;
        GameServerService.Instance.ServerUrl = "http://127.0.0.1:1";
        feeding.OnUpgradeGo();
        CommonUI question = Shown<CommonUI>("UI_CommonMsg");
        Assert.Equal((10, 0), (Player.GetItemValue(Cloth), Net.dicWeapon[weapon].netInfo!.Exp));
        GameServerService.Instance.ServerUrl = server;
        question.OnClickYes();
        Until(() => Net.dicWeapon[weapon].netInfo!.Exp > 0);
        Assert.Equal(100 * (10 - Player.GetItemValue(Cloth)), Net.dicWeapon[weapon].netInfo!.Exp);
    }
}
