using Varno.Game.Events;

namespace Varno.Screens.Profile;

/// <summary>All portraits, the player's own first; the others are unfired clay.</summary>
public sealed class PortraitPage : LooksPage
{
    private const int ByMission = 2;

    [Bound] private LoopScroll portraits = null!;
    [Bound] private PortraitCell ScrollCell = null!;
    [Bound] private Text textCount = null!;

    internal ITEM_TABLE[] Shown { get; private set; } = [];

    private static Dictionary<int, ITEM_TABLE> Items => ExtendDataHelper.Instance.ITEM_TABLE_DICT;

    public override int Worn => Net.playerInfo.netPlayerInfo?.PortraitID ?? 0;
    public override bool IsOwned(int id) => Net.dicItem.ContainsKey(id);

    internal override void Open()
    {
        Shown = [.. Items.Values.Where(item => item.n_TYPE == (int)ItemType.Portrait).OrderByDescending(item => IsOwned(item.n_ID))];
        textCount.Value = $"{Shown.Count(item => IsOwned(item.n_ID))}/{Shown.Length}";
        portraits.Renew(ScrollCell.SceneObject, Shown.Length);
    }

    internal void Draw(Image image, ITEM_TABLE item) =>
        image.Load(AssetBundleScriptableObject.Instance.GetIconCharacter(item.s_ICON), item.s_ICON, IsOwned(item.n_ID));

    protected override void TryOn(int id)
    {
        if (Items.TryGetValue(id, out ITEM_TABLE? item)) Draw(Screen.portrait, item);
    }

    internal override (string Name, string How) Describe()
    {
        if (!Items.TryGetValue(Selected, out ITEM_TABLE? item)) return ("", "");
        int source = (int)item.f_VALUE_Y;
        string how = (int)item.f_VALUE_X != ByMission
            ? Tables.GetHeroName(source) is { Length: > 0 } hero ? Texts.GetStr("CUSTOMIZE_GET_CHARA", hero) : ""
            : Data.MISSION_TABLE_DICT.TryGetValue(source, out MISSION_TABLE? task) ? Texts.GetStr("CUSTOMIZE_FINISH_MISSION", TextOf(task.w_NAME), TextOf(task.w_TIP)).TrimEnd() : "";
        return (Tables.GetItemName(item.n_ID), how);
    }

    private static string TextOf(string key) => TableTexts.IsNone(key) ? "" : VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.MISSIONTEXT_TABLE_DICT, key);

    internal override void Wear(Action done) => Net.Send(new SetPortraitReq { PortraitItemID = Selected }, _ => done());
}

/// <summary>One portrait.</summary>
public sealed class PortraitCell : ScrollIndexCallback
{
    [Bound] private Image ImgIconBase = null!, imgRareBg = null!;
    [Bound] private SceneObject ImgFrameSelect = null!, ImgFrameUsed = null!, locked = null!;

    private PortraitPage? _page;
    private int _id;

    public override void ScrollCellIndex(int idx)
    {
        _page ??= SceneObject.GetAbove<PortraitPage>();
        if (_page?.Shown.ElementAtOrDefault(idx) is not { } item) return;
        _id = item.n_ID;
        SceneObject.Name = $"portrait_{_id}";
        bool owned = _page.IsOwned(_id);
        _page.Draw(ImgIconBase, item);
        imgRareBg.Show(owned);
        imgRareBg.LoadCommon(AssetBundleScriptableObject.Instance.GetIconRareBgSmall(item.n_RARE), Color.White);
        locked.IsOn = !owned;
    }

    protected override void OnFrame()
    {
        if (_page is null) return;
        (ImgFrameSelect.IsOn, ImgFrameUsed.IsOn) = (_id == _page.Selected, _id == _page.Worn);
    }

    public void OnClick() => _page?.Choose(_id);
}
