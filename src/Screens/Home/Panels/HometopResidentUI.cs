namespace Varno.Screens.Home;

/// <summary>Who the player is and how far they have come, and what they can spend.</summary>
public sealed class HometopResidentUI : Component
{
    [Bound] private Text textName = null!;
    [Bound] private Text textLv = null!;
    [Bound] private Gauge imgExp = null!;
    [Bound] private PlayerIconBase portrait = null!;

    protected override void OnEnabled() => GenericEventManager.Instance.AttachEvent(EventManager.ID.UPDATE_TOPBAR_DATA, UpdateValue);
    protected override void OnDisabled() => GenericEventManager.Instance.DetachEvent(EventManager.ID.UPDATE_TOPBAR_DATA, UpdateValue);

    public void UpdateValue()
    {
        EXP_TABLE level = PlayerHelper.Instance.GetExpTable();
        NetPlayerInfo? player = PlayerNetManager.Instance.playerInfo.netPlayerInfo;
        portrait.Setup(player?.PortraitID ?? 0, false);
        textName.Value = PlayerHelper.Instance.NameOf(player?.Nickname ?? "");
        textLv.Value = LocalizationManager.Instance.GetStr("HOME_LEVEL", level.n_ID);
        int begun = level.n_TOTAL_RANKEXP - level.n_RANKEXP;
        imgExp.Amount = level.n_RANKEXP > 0 ? (PlayerHelper.Instance.GetExp() - begun) / (float)level.n_RANKEXP : 0;
    }
}
