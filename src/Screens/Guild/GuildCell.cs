using Varno.Game.Friends;
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>A screen that lists guilds.</summary>
internal interface IGuildList
{
    /// <summary>Shows the guild of that number, and what can be done with it there.</summary>
    void Show(GuildRow row, int index);
}

/// <summary>A line of such a list.</summary>
public sealed class GuildCell : ScrollIndexCallback
{
    [Bound] private GuildRow row = null!;

    public override void ScrollCellIndex(int idx) => SceneObject.GetAbove<IGuildList>(includeOff: true)?.Show(row, idx);
}

/// <summary>A guild, and up to two things that can be done with it. A click on its flag tells who is in it.</summary>
public sealed class GuildRow : Component
{
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private Text _guildName = null!, _presidentName = null!, _guildIntroduction = null!, _memberCount = null!, _applyType = null!, _applyLimit = null!, _rank = null!;
    [Bound] private Button[] _buttons = [];
    [Bound] private Text[] _buttonTexts = [];

    private readonly Action?[] _presses = new Action?[2];
    private int _guildId;

    internal Button? Way => Array.Find(_buttons, button => button.SceneObject.IsOn);

    public void Setup(NetGuildInfo guild)
    {
        _guildId = guild.GuildID;
        _guildBadge.Setup(guild.Badge, guild.BadgeColor / 360f);
        (_guildName.Value, _guildIntroduction.Value) = (guild.GuildName, guild.Introduction);
        _presidentName.Value = GuildTexts.NameOf(guild.LeaderPlayerID);
        _memberCount.Value = GuildTexts.Members(guild);
        _applyType.Key = (GuildApplyType)guild.ApplyType switch { GuildApplyType.Free => "GUILD_ADDFREE", GuildApplyType.Apply => "GUILD_ADDCHECK", _ => "GUILD_ADDNOBODY" };
        _applyLimit.Value = guild.PowerDemand.Grouped();
        _rank.Value = GuildSystem.GetGuildRankString(guild.Rank);
        SetButton(0, "", null);
        SetButton(1, "", null);
    }

    /// <summary>Shows what the guild has written to the player.</summary>
    public void ShowMessage(string text)
    {
        if (text.Length > 0) _guildIntroduction.Value = text;
    }

    /// <summary>Names one of the two buttons; without a name it isn't there.</summary>
    public void SetButton(int place, string key, Action? press)
    {
        (_buttons[place].SceneObject.IsOn, _presses[place]) = (key.Length > 0, press);
        if (key.Length > 0) _buttonTexts[place].Key = key;
    }

    public void OnPress(int place) => _presses[place]?.Invoke();

    public void OnClickGuildInfoBtn() => UI.Open(GuildMemberListUI.Id, list => list.Setup(_guildId));
}

/// <summary>What several of the guild's screens say.</summary>
internal static class GuildTexts
{
    public static string NameOf(string player) => VarnoCommunityManager.Instance.dicHUD.GetValueOrDefault(player) is { } hud ? Player.NameOf(hud.m_Name) : "---";

    /// <summary>How many members a guild has, and how many it may have.</summary>
    public static string Members(NetGuildInfo guild) => $"{guild.MemberCount}/{LimitOf(guild.Rank)}";

    public static int LimitOf(int rank) => GuildSetting.TryGetSettingByGuildRank(rank, out GuildSetting? setting, false) ? setting.MemberLimit : 0;
}
