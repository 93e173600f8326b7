using System.Globalization;

namespace Varno.Screens;

/// <summary>The home screen: who leads, what there is to spend, and the ways to everything else.</summary>
public class HometopUI : VarnoUIBase, IHomeScreen
{
    [Bound] protected RawImage _hero = null!;
    [Bound] protected Text _name = null!;
    [Bound] protected Text _level = null!;
    [Bound] protected Gauge _exp = null!;
    [Bound] protected Text _energy = null!;
    [Bound] protected Text _money = null!;
    [Bound] protected Text _crystals = null!;
    [Bound] protected RectTransform _ways = null!;

    private static PlayerNetManager Net => PlayerNetManager.Instance;

    protected override void OnEnabled() => GenericEventManager.Instance.AttachEvent(EventManager.ID.UPDATE_TOPBAR_DATA, OnUpdateHometopData);
    protected override void OnDisabled() => GenericEventManager.Instance.DetachEvent(EventManager.ID.UPDATE_TOPBAR_DATA, OnUpdateHometopData);

    protected override void OnStarted()
    {
        _EscapeEvent = EscapeEvent.RETURN_TILE;
        AudioManager.Instance.PlayBGM("BGM01", 4);
        OnUpdateHometopData();
    }

    public void OnUpdateHometopData()
    {
        if (Net.playerInfo.netPlayerInfo is not { } player) return;
        EXP_TABLE? row = Levels.OfPlayer(VarnoDataManager.Instance.EXP_TABLE_DICT, player.Exp);
        _name.Value = player.Nickname;
        _level.Value = LocalizationManager.Instance.GetStr("HOME_LEVEL", row?.n_ID ?? 1);
        if (row is { n_RANKEXP: > 0 }) _exp.Amount = 1 - (row.n_TOTAL_RANKEXP - player.Exp) / (float)row.n_RANKEXP;
        _energy.Value = $"{player.ActionPoint}/{row?.n_STAMINA}";
        _money.Value = Count(VarnoConst.ITEMID_MONEY);
        _crystals.Value = Count(VarnoConst.ITEMID_FREE_JEWEL);
    }

    private static string Count(int item) => (Net.dicItem.GetValueOrDefault(item)?.netItemInfo?.Stack ?? 0).ToString("#,0", CultureInfo.InvariantCulture);
}
