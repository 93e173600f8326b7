using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>What the leader lays down: the guild's name, flag and words, who may join, and what officers may do.</summary>
public sealed class GuildSetupChildUI : VarnoChildUIBase
{
    /// <summary>In the order of the switches.</summary>
    private static readonly GuildHeaderPower[] Powers =
        [GuildHeaderPower.Apply, GuildHeaderPower.Invite, GuildHeaderPower.KickMember, GuildHeaderPower.TowerSwitch, GuildHeaderPower.TowerLevelup, GuildHeaderPower.OreLevelup];

    [Bound] private InputField _inputGuildName = null!, _inputIntroduction = null!, _inputAnnouncement = null!;
    [Bound] private Text _textCostGuildNameEdit = null!, _textCostGuildBadgeEdit = null!;
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private PanelPowerDemandHelper _powerDemand = null!;
    [Bound] private Toggle _toggleFreeJoin = null!, _toggleNeedApply = null!;
    [Bound] private Toggle[] _togglePowers = [];

    /// <summary>The switches are brought in line with the guild, and nobody has touched them.</summary>
    private bool _isInitializing;

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled()
    {
        this.Hear(Guild.OnChangeGuildNameEvent, OnChanged);
        this.Hear(Guild.OnChangeGuildPowerDemandEvent, OnChanged);
        this.Hear(Guild.OnChangeGuildAnnouncementEvent, OnChanged);
        this.Hear(Guild.OnChangeGuildIntroductionEvent, OnChanged);
        this.Hear(Guild.OnChangeGuildApplyTypeEvent, OnSwitched);
        this.Hear(Guild.OnChangeGuildHeaderPowerEvent, OnSwitched);
    }

    public override void Setup()
    {
        if (Guild.GuildInfoCache is not { } guild) return;
        (_inputGuildName.Value, _inputIntroduction.Value, _inputAnnouncement.Value) = (guild.GuildName, guild.Introduction, guild.Board);
        (_textCostGuildNameEdit.Value, _textCostGuildBadgeEdit.Value) = ($"×{VarnoConst.GUILD_CHANGE_NAME}", $"×{VarnoConst.GUILD_CHANGE_BADGE}");
        _powerDemand.Setup(guild.PowerDemand, VarnoConst.GUILD_POWER_MAX);
        _guildBadge.Setup(guild.Badge, guild.BadgeColor / 360f);
        _guildBadge.Lettering = guild.GuildName;
        ShowSwitches(guild);
    }

    private void ShowSwitches(NetGuildInfo guild)
    {
        _isInitializing = true;
        (_toggleFreeJoin.IsOn, _toggleNeedApply.IsOn) = (guild.ApplyType == (int)GuildApplyType.Free, guild.ApplyType == (int)GuildApplyType.Apply);
        for (int i = 0; i < Powers.Length; i++) _togglePowers[i].IsOn = ((GuildHeaderPower)guild.HeaderPower).HasFlag(Powers[i]);
        _isInitializing = false;
    }

    /// <summary>A text has been taken. Where the player is writing another one, that stays.</summary>
    private void OnChanged(Code code, NetGuildInfo? guild)
    {
        if (guild is null) return;
        VarnoGameManager.TellDone("GUILD_SAVED");
        if (code == Code.GUILD_CHANGE_NAME_SUCCESS) _inputGuildName.Value = _guildBadge.Lettering = guild.GuildName;
        if (code == Code.GUILD_CHANGE_POWER_DEMAND_SUCCESS) _powerDemand.Value = guild.PowerDemand;
        if (code == Code.GUILD_CHANGE_BOARD_SUCCESS) _inputAnnouncement.Value = guild.Board;
        if (code == Code.GUILD_CHANGE_INTRODUCTION_SUCCESS) _inputIntroduction.Value = guild.Introduction;
    }

    /// <summary>A switch that the server refused goes back.</summary>
    private void OnSwitched(Code code, NetGuildInfo? guild)
    {
        if (guild is null && Guild.GuildInfoCache is { } kept) ShowSwitches(kept);
    }

    public void OnToggleJoin(int type)
    {
        Toggle chosen = type == (int)GuildApplyType.Free ? _toggleFreeJoin : _toggleNeedApply;
        if (!_isInitializing && chosen.IsOn && Guild.GuildInfoCache?.ApplyType != type) Guild.ReqChangeGuildApplyType(type);
    }

    public void OnToggleHeaderPower()
    {
        if (!_isInitializing) Guild.ReqChangeGuildHeaderPower(Powers.Where((_, i) => _togglePowers[i].IsOn).Sum(power => (int)power));
    }

    public void OnClickChangeNameBtn()
    {
        string name = _inputGuildName.Value;
        if (GuildNames.IsFit(name) && name != Guild.GuildInfoCache?.GuildName) GuildNames.Pay("GUILD_RENAME", "GUILD_SETUP_REVISE", VarnoConst.GUILD_CHANGE_NAME, () => Guild.ReqChangeGuildName(name));
    }

    public void OnClickChangePowerDemandBtn() => Guild.ReqChangeGuildPowerDemand(_powerDemand.Value);
    public void OnClickChangeAnnouncementBtn() => Guild.ReqChangeGuildAnnouncement(GuildNames.Mask(_inputAnnouncement));
    public void OnClickChangeIntroductionBtn() => Guild.ReqChangeGuildIntroduction(GuildNames.Mask(_inputIntroduction));
    public void OnClickChangePresidentBtn() => UI.Open(GuildChangePresidentListUI.Id);

    public void OnClickEditGuildBadgeBtn() => UI.Open(GuildBadgeEditorUI.Id, editor =>
    {
        editor.OnConfirmEvent += (badge, _) => _guildBadge.BadgeIndex = badge;
        editor.Setup(_guildBadge.BadgeIndex, CommonGuildBadge.BadgeColor, isCreate: false);
    });

    public void OnClickRemoveGuildBtn()
    {
        if (CrusadeSystem.Instance.CheckInEventTime()) VarnoGameManager.ShowTipDialogByKey("GUILD_WARN_DISBAND");
        else CommonUIHelper.ConfirmForGood("GUILD_SETUP_DISBANDCONFIRM", Guild.ReqRemoveGuild, VarnoConst.GUILD_INVITE_TIME);
    }
}
