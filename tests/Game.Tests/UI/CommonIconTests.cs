/*
 * Puts one small icon to many uses, as item, weapon, card, hero or look, and reads back what a
 * player would see: picture names, visible parts, texts and clicks. The constructor places a fresh
 * icon for each test, and what the player owns is written straight into Net before the icon is set
 * up. Pictures arrive some frames after they are asked for, so the tests let frames pass before
 * they look. Within a test the same icon is often set up again, to show that nothing of its
 * earlier use stays behind.
 */
namespace Varno.Game.Tests;

public class CommonIconTests : WidgetFixture
{
    private readonly CommonIconBase _icon;

    public CommonIconTests() => _icon = Put<CommonIconBase>("CommonIconBaseSmall");

    /// <summary>
    /// Gives "none" for an image that has no sprite or is fully transparent, so a picture counts
    /// only once it can be seen; " unfired" is added when the image has that mark.
    /// </summary>
    private string Picture(string part) => Part(_icon, part).Get<Image>() is { Color.A: > 0, Sprite: { } sprite } image ? sprite.Name + (image.IsUnfired ? " unfired" : "") : "none";

    /// <summary>
    /// Replaces the stack, so a second call sets the amount and doesn't add to it.
    /// </summary>
    private static void Own(int item, int amount) => Net.dicItem[item] = new() { netItemInfo = new() { ItemID = item, Stack = amount } };

    [Fact]
    public void A_recycled_icon_shows_only_what_it_was_last_asked_for()
    {
        int clicked = 0;
        // No frame passes between the two setups, so the first picture may still be loading when
        // the second is asked for. Neither that picture nor the value 5 may win.
        _icon.SetupItem(1, 5, i => clicked = i);
        _icon.SetupItem(200001, 7, i => clicked = i, isUnlock: false);
        Until(() => Picture("imgIcon") != "none");
        // The wait above ends with the first picture to show; these frames give a late one the
        // time to replace it wrongly.
        Frames(30);
        Assert.Equal("icon_ITEM_002_001 unfired", Picture("imgIcon"));
        Click(_icon);
        Assert.Equal(7, clicked);

        // Nothing that is still on its way may come back into an emptied place.
        _icon.Setup(3, AssetBundleScriptableObject.Instance.m_iconWeapon, "weapon_arc_lens", i => clicked = i);
        // Id 0 with empty names empties the icon and takes its click away as well: the click below
        // leaves the 7 from before, not 0 or 3.
        _icon.Setup(0, "", "");
        Frames(60);
        Click(_icon);
        Assert.Equal(("none", 7), (Picture("imgIcon"), clicked));
        _icon.Setup(3, AssetBundleScriptableObject.Instance.m_iconWeapon, "weapon_arc_lens");
        // Clear has to call off a picture on its way just as an empty setup does.
        _icon.Clear();
        Frames(60);
        Assert.Equal("none", Picture("imgIcon"));
    }

    [Fact]
    public void An_icon_answers_to_its_corners_and_shows_where_the_pointer_is()
    {
        int clicks = 0;
        _icon.SetupItem(1, clickCB: _ => clicks++);
        RectTransform body = (RectTransform)_icon.Transform.Find("body")!;
        foreach ((int x, int y) in new[] { (-1, -1), (-1, 1), (1, -1), (1, 1) })
        {
            // The point lies 4 units inside the corner, counted from the body's origin: on a body
            // 100 wide, x is 46 or -46.
            Vector2 corner = UiSpace.ToScreen(body.ToWorld(new(x * (body.Rect.Width / 2 - 4), y * (body.Rect.Height / 2 - 4), 0)));
            // The pointer first arrives unpressed, so that the hover state can be seen. Pressing
            // and letting go on the same spot then makes one click, four for the whole loop.
            Pointers.Feed(0, corner, false);
            Frames(2);
            Assert.Equal(ControlState.Hover, _icon.SceneObject.Get<Button>()!.State);
            Pointers.Feed(0, corner, true);
            Frames();
            Pointers.Feed(0, corner, false);
            Frames(2);
        }
        Assert.Equal(4, clicks);
    }

    [Fact]
    public void Amounts_tell_what_there_is_and_what_is_missing()
    {
        Own(200001, 2);
        // Joins the amount and the plus with a space. The space stays when the plus is hidden,
        // hence the trailing one in the expected texts.
        string Now() => Says(_icon, "textAmount") + " " + Seen(_icon, "imgPlus");
        int clicked = 0;

        // The player owns only 2, yet the 3 stays white and brings no plus: this call shows a
        // quantity and compares it with nothing.
        _icon.SetItemWithAmount(200001, 3, i => clicked = i);
        Assert.Equal("×3 ", Now());
        Assert.Equal(Color.White, Part(_icon, "textAmount").Get<Text>()!.Color);
        _icon.SetItemWithAmount(200001, 1, 5);
        Assert.Equal("×1–5 ", Now());
        // With 1 owned of 3 needed something is missing, so the plus appears.
        _icon.SetAmount(needed: 3, owned: 1);
        Assert.Equal("1/3 imgPlus", Now());
        // A price is never cut off.
        _icon.SetAmount(needed: 10890, owned: 10950);
        // The owned 10950 is shortened to 11K while the price keeps its digits. It is covered, so
        // there is no plus.
        Assert.Equal("11K/10890 ", Now());
    }

    [Fact]
    public void Heroes_show_whether_they_are_owned_pinned_and_fully_known()
    {
        CharacterInfo own = Net.dicCharacter[1] = new() { netInfo = new() { CharacterID = 1, Star = 3, State = 1, Favorite = 1 } };
        // Seven lines of the recipe leave the plain frame; the eighth, added further down, brings
        // the shiny frame and the other background.
        for (int line = 1; line <= 7; line++) own.netDNAInfoDic[line] = new();
        string[] parts = ["imgRareFrame", "imgRareFrameShiny", "imgStarRoot", "imgPlaying", "imgFavorite", "TipFavorite", "barUnlock", "tipUnlockable"];
        string Look()
        {
            // Lets pictures arrive before they are named. Of the parts asked for, only the visible
            // ones end up in the text.
            Frames(60);
            return $"{Picture("imgIcon")}, {Picture("imgRareBg")}: {Seen(_icon, parts)}";
        }

        _icon.SetupCharacter(own.netInfo!);
        Assert.Equal("icon_ch_001_000, UI_iconsource_BG_B_small: imgRareFrame imgStarRoot imgPlaying imgFavorite", Look());
        own.netDNAInfoDic[8] = new();
        _icon.SetupCharacter(own.netInfo!, bSetFavorite: true);
        Assert.Equal("icon_ch_001_000, UI_iconsource_BG_UP_B_small: imgRareFrameShiny imgStarRoot imgPlaying imgFavorite TipFavorite", Look());

        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[3];
        Own(row.n_UNLOCK_ID, 3);
        // This hero has no State and so counts as not owned: the picture is unfired, and the bar
        // sets the 3 owned items against the number needed.
        _icon.SetupCharacter(new() { CharacterID = 3 });
        Assert.Equal("icon_ch_003_000 unfired, UI_iconsource_BG_B_small unfired: imgRareFrame barUnlock", Look());
        Assert.Equal($"3/{row.n_UNLOCK_COUNT}", Says(_icon, "textUnlockCount"));
        Own(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT);
        // The tip comes as soon as the owned amount equals the number needed, and this call alone
        // brings it up to date, without a new setup.
        _icon.CheckUnlockable(new NetCharacterInfo { CharacterID = 3 });
        Assert.Equal("barUnlock tipUnlockable", Seen(_icon, "barUnlock", "tipUnlockable"));

        // What is still on its way is not to be seen, whatever is said about it.
        _icon.Setup(0, AssetBundleScriptableObject.Instance.m_iconWeapon, "weapon_arc_lens", null, whiteColor: false);
        _icon.SetCardInfo(new() { CardID = 1 });
        // No frame has passed since the setup, so the picture is still awaited; Look then gives it
        // 60 frames and finds it.
        Assert.Equal(0, Part(_icon, "imgIcon").Get<Image>()!.Color.A);
        Assert.Equal("weapon_arc_lens, UI_iconsource_BG_A_small: imgRareFrame imgStarRoot", Look());

        // Used again for something else, it keeps nothing of the hero.
        _icon.SetupCharacter(own.netInfo!, bSetFavorite: true);
        _icon.SetupItem(1);
        Assert.Equal("icon_ITEM_000_000, UI_iconsource_BG_D_small: imgRareFrame", Look());
        // An id without a row takes both pictures away, while the plain frame stays.
        _icon.SetupItem(-5);
        Assert.Equal("none, none: imgRareFrame", Look());
    }

    [Fact]
    public void Icons_fill_their_place_and_have_a_size_of_their_own_in_a_row()
    {
        RectTransform body = (RectTransform)_icon.Transform.Find("body")!;
        // Size and scale together must give a width of 200: a body 160 wide, for example, needs a
        // scale of 1.25. The comparison is to three decimals.
        Assert.Equal(200 / body.SizeDelta.X, body.LocalScale.X, 3);

        var row = new RectTransform();
        new SceneObject("Row", row).Transform.SetParent(Page, false);
        row.SizeDelta = new(900, 160);
        row.SceneObject.Add<RowLayout>().Spacing = 10;
        CommonIconBase[] icons = [.. Enumerable.Range(0, 3).Select(_ => _icon.SceneObject.Copy(row).Get<CommonIconBase>()!)];
        foreach (CommonIconBase icon in icons) icon.SetupItem(1);
        Frames(2);
        // From one icon to the next it is 170: 160 for the icon and 10 for the spacing.
        Assert.Equal([170, 170], icons.Zip(icons.Skip(1), (a, b) => MathF.Round(b.Transform.LocalPosition.X - a.Transform.LocalPosition.X)));
    }

    [Fact]
    public void The_look_that_a_hero_wears_says_so()
    {
        CharacterInfo hero = Net.dicCharacter[1] = new() { netInfo = new() { CharacterID = 1, State = 1 }, netSkinList = [7, 8] };
        Data.SKIN_TABLE_DICT[7] = new() { n_ID = 7, s_ICON = "ch_002_000" };
        // Look 9 is missing from the hero's netSkinList, but the 5 items given below cover its
        // price, so it is shown unfired and with a red dot.
        Data.SKIN_TABLE_DICT[9] = new() { n_ID = 9, s_ICON = "ch_003_000", n_UNLOCK_ID = 200001, n_UNLOCK_COUNT = 5 };
        Own(200001, 5);
        string Look(int skin)
        {
            _icon.SetupSkin(hero, hero.netInfo!, skin);
            Frames(30);
            return $"{Picture("imgIcon")}: {Seen(_icon, "imgPlaying", "imgRedDot")}";
        }
        // The look -1 is the hero's ordinary one. With no Skin set it counts as the one being
        // worn, and setting Skin to 7 moves the mark to that look.
        Assert.Equal(("icon_ch_001_000: imgPlaying", "icon_ch_002_000: "), (Look(-1), Look(7)));
        hero.netInfo!.Skin = 7;
        Assert.Equal(("icon_ch_001_000: ", "icon_ch_002_000: imgPlaying", "icon_ch_003_000 unfired: imgRedDot"), (Look(-1), Look(7), Look(9)));
    }

    [Fact]
    public void Weapons_show_how_they_are_worn_and_how_far_they_are_practised()
    {
        NetWeaponInfo weapon = new() { WeaponID = 1, Star = 2 };
        // The number on the badge is the sum of the practised levels, 2 + 3 + 5 = 10.
        Net.dicWeapon[1] = new() { netInfo = weapon, netExpertInfos = [new() { ExpertLevel = 2 }, new() { ExpertLevel = 3 }, new() { ExpertLevel = 5 }] };
        string[] badges = ["imgMainWeapon", "imgSubWeapon", "imgBackWeapon", "imgWeaponLvl", "tipUsed"];

        _icon.SetOtherInfo(weapon, CommonIconBase.WeaponEquipType.Sub);
        Frames(30);
        Assert.Equal(("imgSubWeapon imgWeaponLvl", "10", "UI_iconsource_powerupicon_Lv2"), (Seen(_icon, badges), Says(_icon, "textWeaponLvl"), Picture("imgWeaponLvl")));
        // A weapon on the bench gets the back badge even though the call below says UnEquip, so
        // the icon looks that up in Net itself.
        Net.dicBenchWeaponInfo[2] = new() { netBenchInfo = new() { BenchSlot = 2, WeaponID = 1 } };
        _icon.SetOtherInfo(weapon, CommonIconBase.WeaponEquipType.UnEquip, bUsed: true);
        Assert.Equal("imgBackWeapon imgWeaponLvl tipUsed", Seen(_icon, badges));
        // The badge picture changes every ten levels, starting at 1 and ending at 5: 9 gives 1, 10
        // gives 2, 49 gives 5, and 50 would give 6 but is held at 5.
        foreach ((int level, int step) in new[] { (9, 1), (49, 5), (50, 5), (120, 5) })
        {
            _icon.EnableWeaponRank(true, level);
            Frames();
            Assert.Equal("UI_iconsource_powerupicon_Lv" + step, Picture("imgWeaponLvl"));
        }

        // However much it was fed, it is no better than its owner.
        Net.playerInfo.netPlayerInfo = new() { Exp = Data.EXP_TABLE_DICT[2].n_TOTAL_RANKEXP };
        weapon.Exp = Data.EXP_TABLE_DICT[9].n_TOTAL_WEAPONEXP;
        _icon.SetOtherInfo(weapon, CommonIconBase.WeaponEquipType.Main);
        Assert.Equal("3", Says(_icon, "textLevel"));
        // Nor is what somebody else brings along.
        var brought = new NetSealBattleSettingInfo { PlayerInfo = new() { Exp = Data.EXP_TABLE_DICT[4].n_TOTAL_RANKEXP } };
        // Here the limit comes from the player inside the given setting, whose total of row 4
        // makes level 5, and not from the local player at level 3.
        _icon.SetMemberWeapon(brought, weapon);
        Assert.Equal("5", Says(_icon, "textLevel"));

        // Null stands for an empty place: badges, bar, stars and picture go, and an unfired
        // background is left.
        _icon.SetDeepRecordWeaponInfo(null);
        Frames(30);
        Assert.Equal(("", "none", "UI_iconsource_BG_D_small unfired"), (Seen(_icon, [.. badges, "barUnlock", "imgStarRoot"]), Picture("imgIcon"), Picture("imgRareBg")));
    }

    [Fact]
    public void A_long_name_keeps_its_letters_in_two_lines()
    {
        const string Name = "A long name indeed";
        var big = Put<CommonIconBase>("CommonIconBaseBig");
        VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT[Data.CHARACTER_TABLE_DICT[1].w_NAME].w_ENG = Name;
        big.SetupCharacter(new() { CharacterID = 1, State = 1 });
        Text shown = big.Transform.FindDeep("textName")!.SceneObject.Get<Text>()!;
        // Its last word never stands alone.
        Assert.Equal("A long name\u00A0indeed", shown.Plain);
        // RangeBoxes gives one box for each line that the range touches, so the number of boxes is
        // the number of lines.
        Rect[] lines = [.. shown.RangeBoxes(0, Name.Length)];
        Assert.Equal(2, lines.Length);
        // The extra unit allows for rounding in the measured widths.
        Assert.All(lines, line => Assert.True(line.Width <= shown.RectTransform.Rect.Width + 1));
        Assert.InRange(shown.Fits, 0.75f, 1);
    }
}
