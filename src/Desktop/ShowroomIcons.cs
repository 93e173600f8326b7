using Varno.Game;
using Varno.Game.Events;
using Varno.Game.Rooms;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>The common icon in all its states. It needs the game's tables and pictures: the line "game" brings them.</summary>
internal sealed class ShowroomIcons : Component
{
    [Bound] private RectTransform _small = null!, _large = null!;

    /// <summary>The id of a card, a chip and a piece of gear that only stand here.</summary>
    private const int Example = 999999;

    protected override void OnStarted()
    {
        Own();
        NetCharacterInfo vermil = Net.dicCharacter[1].netInfo!, celadon = Net.dicCharacter[2].netInfo!, basalt = new() { CharacterID = 3 };
        Small("item", i => i.SetItemWithAmount(1, 1200, static _ => { }));
        Small("range", i => i.SetItemWithAmount(200004, 1, 5));
        Small("not owned", i => i.SetupItem(300001, isUnlock: false));
        Small("short", i => { i.SetupItem(200001); i.SetAmount(5, 2); });
        Small("enough", i => { i.SetupItem(200001); i.SetAmount(5, 12); });
        Small("shard", i => i.SetItemWithAmount(410001, 3));
        Small("part", i => i.SetItemWithAmount(420006, 3));
        Small("red dot", i => { i.SetupItem(500002); i.EnableRedDot(true); });
        Small("hero, leading", i => i.SetupCharacter(vermil));
        Small("whole recipe", i => i.SetupCharacter(celadon));
        Small("pinned", i => i.SetupCharacter(celadon, bSetFavorite: true));
        Small("to be unlocked", i => i.SetupCharacter(basalt));
        Small("used", i => { i.SetupCharacter(vermil); i.SetOtherInfo(vermil, false, bUsed: true); });
        Small("on trial", i => { i.SetupCharacter(vermil); i.SetOtherInfo(vermil, false, isTest: true); });
        Small("bonus", i => { i.SetupCharacter(vermil); i.EnableIsPlayingBadge(false); i.AddBonusInfo(2, 50); i.AddBonusInfo(4, -20); i.SetBonusInfoEnabled(true); });
        Small("main weapon", i => Weapon(i, 1, CommonIconBase.WeaponEquipType.Main));
        Small("second weapon", i => Weapon(i, 4, CommonIconBase.WeaponEquipType.Sub));
        Small("to be unlocked", i => Weapon(i, 6, CommonIconBase.WeaponEquipType.UnEquip));
        Small("empty place", i => i.SetDeepRecordWeaponInfo(null));
        Small("missing picture", i => i.Setup(0, "nowhere", "nothing"));
        Small("resting weapon", i => Weapon(i, 2, CommonIconBase.WeaponEquipType.UnEquip));
        Small("tired hero", i => { i.SetupCharacter(celadon); i.UpdateFatiguedImage(VarnoConst.FATIGUE_RANGE_2); });
        Small("exhausted, used", i => { i.SetupCharacter(vermil); i.SetOtherInfo(vermil, false, bUsed: true); i.UpdateFatiguedImage(int.MaxValue); });
        Small("card", i => { Thing(i, "icon_ITEM_001_031"); i.SetCardInfo(new() { CardID = Example, Star = 3, Exp = 90000 }); });
        Small("card to win", i => i.SetItemWithAmountForCard(Example, 1, 1));
        Small("chip", i => { Thing(i, "icon_ITEM_001_012"); i.SetOtherInfo(new NetChipInfo { ChipID = Example, Star = 4, Exp = 5000 }); });
        Small("look, worn", i => i.SetupSkin(Net.dicCharacter[1], vermil, -1));
        Large(i => i.SetupCharacter(vermil, 0, static _ => { }));
        Large(i => i.SetupCharacter(celadon));
        Large(i => i.SetupCharacter(basalt));
        Large(i => Weapon(i, 1, CommonIconBase.WeaponEquipType.Main));
        Large(i => Weapon(i, 5, CommonIconBase.WeaponEquipType.UnEquip));
        Large(i => i.SetDeepRecordWeaponInfo(null));
        Large(i => { i.SetupCharacter(vermil); i.EnableIsPlayingBadge(false); i.UpdateFatiguedImage(0); i.AddBonusInfo(2, 50); i.SetBonusInfoEnabled(true); });
    }

    /// <summary>A picture of what has no content yet.</summary>
    private static void Thing(CommonIconBase icon, string picture) => icon.Setup(0, AssetBundleScriptableObject.Instance.GetIconItem(picture), picture);

    /// <summary>A player who has some things and lacks others.</summary>
    private static void Own()
    {
        VarnoBattleServerManager.Instance.bTowerBase = true;
        Data.CARD_TABLE_DICT[Example] = new() { n_ID = Example, n_RARITY = 5, n_TYPE = (int)CardColorType.Blue };
        Data.DISC_TABLE_DICT[Example] = new() { n_ID = Example, n_RARITY = 6 };
        ExtendDataHelper.Instance.ITEM_TABLE_DICT[Example] = new() { n_ID = Example, n_TYPE = 5, n_TYPE_X = 1, f_VALUE_Y = Example };
        Net.dicChip[Example] = new() { netChipInfo = new() { ChipID = Example } };
        Net.dicBenchWeaponInfo[2] = new() { netBenchInfo = new() { BenchSlot = 2, WeaponID = 2 } };
        Net.dicWeapon[2] = new() { netInfo = new() { WeaponID = 2, Star = 1 } };
        Net.playerInfo.netPlayerInfo ??= new();
        Net.playerInfo.netPlayerInfo.StandbyChara = 1;
        Net.dicCharacter[1] = new() { netInfo = new() { CharacterID = 1, Star = 3, State = 1 } };
        Net.dicCharacter[2] = new() { netInfo = new() { CharacterID = 2, Star = 5, State = 1, Favorite = 1 } };
        for (int line = 1; line <= 8; line++) Net.dicCharacter[2].netDNAInfoDic[line] = new() { CharacterID = 2, SlotID = line };
        Net.dicItem[410003] = new() { netItemInfo = new() { ItemID = 410003, Stack = 6 } };
        Net.dicItem[420006] = new() { netItemInfo = new() { ItemID = 420006, Stack = 99 } };
        Net.dicWeapon[1] = new() { netInfo = new() { WeaponID = 1, Star = 2, Exp = 5000 }, netExpertInfos = [new() { ExpertLevel = 23 }] };
        Net.dicWeapon[4] = new() { netInfo = new() { WeaponID = 4, Star = 5, Exp = 90000, Favorite = 1 }, netExpertInfos = [new() { ExpertLevel = 4 }] };
    }

    private static void Weapon(CommonIconBase icon, int id, CommonIconBase.WeaponEquipType worn)
    {
        icon.Setup(0, AssetBundleScriptableObject.Instance.m_iconWeapon, Data.WEAPON_TABLE_DICT[id].s_ICON, null, Net.dicWeapon.ContainsKey(id));
        icon.SetOtherInfo(Net.dicWeapon.GetValueOrDefault(id)?.netInfo ?? new() { WeaponID = id }, worn);
    }

    private void Small(string what, Action<CommonIconBase> setup)
    {
        RectTransform cell = Cell(_small);
        var label = new SceneObject("What", new RectTransform()).Add<Text>();
        label.Transform.SetParent(cell, false);
        label.RectTransform.Stretch(new(0, 168, 0, 0));
        (label.Value, label.Style, label.Align, label.Color) = (what, Theme.Text("note") with { Size = 20 }, TextAlign.Center, Theme.Color("mist"));
        var place = new SceneObject("Place", new RectTransform());
        place.Transform.SetParent(cell, false);
        place.Rect!.Stretch(new(0, 0, 0, 36));
        Load("CommonIconBaseSmall", place.Rect!, setup);
    }

    private void Large(Action<CommonIconBase> setup) => Load("CommonIconBaseBig", Cell(_large), setup);

    /// <summary>Puts an icon with this layout into a cell.</summary>
    internal static void Load<T>(string layout, RectTransform cell, Action<T> setup) where T : Component => AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("ui/" + layout, layout, found =>
    {
        if (found?.Copy(cell).Get<T>() is { } icon) setup(icon);
    });

    internal static RectTransform Cell(RectTransform grid)
    {
        var cell = new SceneObject("Cell", new RectTransform());
        cell.Transform.SetParent(grid, false);
        return cell.Rect!;
    }
}
