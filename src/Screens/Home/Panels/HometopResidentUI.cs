namespace Varno.Screens.Home;

/// <summary>Who the player is and how far they have come, and what they can spend.</summary>
public sealed class HometopResidentUI : Component
{
    [Bound] private Text textName = null!;
    [Bound] private Text textLv = null!;
    [Bound] private Gauge imgExp = null!;
    [Bound] private PlayerIconBase portrait = null!;

    protected override void OnEnabled() => this.Hear(EventManager.ID.UPDATE_TOPBAR_DATA, UpdateValue);

    public void UpdateValue()
    {
        EXP_TABLE level = Player.GetExpTable();
        NetPlayerInfo? player = Net.playerInfo.netPlayerInfo;
        portrait.Setup(player?.PortraitID ?? 0);
        textName.Value = Player.NameOf(player?.Nickname ?? "");
        textLv.Value = Texts.GetStr("HOME_LEVEL", level.n_ID);
        imgExp.Amount = Levels.PartOfPlayer(Data.EXP_TABLE_DICT, level, Player.GetExp());
    }
}
