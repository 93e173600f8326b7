/*
 * Asks to join one guild, with a message that the player can edit. Setup keeps the guild and fills
 * the fields, and the confirm button sends its id, the player's battle power and the text. The
 * window stays open until OnJoinGuildEvent is raised, then closes whatever the code.
 */
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>Writes a few words to a guild that wants to be asked.</summary>
public sealed class GuildApplyConfirmUI : VarnoUIBase
{
    public static readonly ScreenId<GuildApplyConfirmUI> Id = new("UI_GuildApplyConfirm");

    [Bound] private Text _textGuildName = null!, _textGuildPresident = null!, _textGuildIntroduction = null!, _textGuildMember = null!, _guildRank = null!;
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private InputField _inputApplyMsg = null!;

    private NetGuildInfo _targetGuild = null!;

    protected override void OnEnabled() => this.Hear(GuildSystem.Instance.OnJoinGuildEvent, OnJoinGuildEvent);

    public void Setup(NetGuildInfo guildInfo)
    {
        _targetGuild = guildInfo;
        _inputApplyMsg.Value = Texts.GetStr("GUILD_HALL_PRESET");
        (_textGuildName.Value, _textGuildIntroduction.Value) = (guildInfo.GuildName, guildInfo.Introduction);
        (_textGuildMember.Value, _guildRank.Value) = (GuildTexts.Members(guildInfo), GuildSystem.GetGuildRankString(guildInfo.Rank));
        // The hue comes in degrees and is shown as a part of the circle: 90 becomes 0.25.
        _guildBadge.Setup(guildInfo.Badge, guildInfo.BadgeColor / 360f);
        _textGuildPresident.Value = "";
        // The name is filled in by a callback that may run after the window is gone, hence the
        // check.
        GuildSystem.Instance.SearchHUD([guildInfo.LeaderPlayerID], () => { if (Exists(this)) _textGuildPresident.Value = GuildTexts.NameOf(guildInfo.LeaderPlayerID); });
    }

    public void OnClickConfirmBtn() => GuildSystem.Instance.ReqJoinGuild(_targetGuild.GuildID, Player.GetBattlePower(), _inputApplyMsg.Value);

    /// <summary>Whatever the answer is, the list of guilds tells of it.</summary>
    private void OnJoinGuildEvent(Code _) => OnClickCloseBtn();
}
