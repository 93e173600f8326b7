using Varno.Game.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>The merit that a guild has earned, against what its next rank asks for.</summary>
public sealed class GuildScoreInfoHelper : Component
{
    [Bound] private Gauge gauge = null!;
    [Bound] private Text textScore = null!;

    public void Setup(NetGuildInfo guild, GuildSetting setting)
    {
        bool hasNext = setting.RankupScore > 0;
        gauge.Amount = hasNext ? (float)guild.Score / setting.RankupScore : 1;
        textScore.Value = hasNext ? $"{guild.Score.Grouped()}/{setting.RankupScore.Grouped()}" : guild.Score.Grouped();
    }
}

/// <summary>The guild's rank, how far the next one is, and for the leader the way there.</summary>
public sealed class GuildRankInfoHelper : Component
{
    [Bound] private Text textRank = null!;
    [Bound] private GuildScoreInfoHelper score = null!;
    [Bound] private Button btnRankup = null!;
    [Bound] private SceneObject hint = null!;

    private GuildSetting? _next;

    private static GuildSystem Guild => GuildSystem.Instance;

    public void Setup(NetGuildInfo guild, GuildSetting setting, bool isLeader)
    {
        textRank.Value = Texts.GetStr("GUILD_RANK", GuildSystem.GetGuildRankString(guild.Rank));
        score.Setup(guild, setting);
        btnRankup.Show(isLeader);
        btnRankup.Interactable = GuildSetting.TryGetSettingByGuildRank(guild.Rank + 1, out _next, false);
        btnRankup.SceneObject.GetBelow<Text>(includeOff: true)!.Key = _next is null ? "SHELF_FULL" : "GUILD_RANK_UP";
        hint.IsOn = _next is not null && guild.Score >= setting.RankupScore && guild.Money >= setting.RankupMoney;
    }

    public void OnClickRankupButton()
    {
        if (_next is not { } next || Guild.GuildSetting is not { } now) return;
        List<GuildUpgradeConfirmUI.UpgradeInfo> brings = [];
        if (next.MemberLimit != now.MemberLimit) brings.Add(new(Texts.GetStr("GUILD_LEVELUP_MEMBERUP"), now.MemberLimit.Grouped(), next.MemberLimit.Grouped()));
        if (next.MaxPowerTowerLevel != now.MaxPowerTowerLevel) brings.Add(new(Texts.GetStr("GUILD_LEVELUP_POWERTOWER"), now.MaxPowerTowerLevel.Grouped(), next.MaxPowerTowerLevel.Grouped()));
        foreach ((GuildPrivilege post, string key) in new[]
        {
            (GuildPrivilege.GuildHeader1, "GUILD_PRIVILEGE_HEADER1"), (GuildPrivilege.GuildHeader2, "GUILD_PRIVILEGE_HEADER2"), (GuildPrivilege.GuildDeputy, "GUILD_PRIVILEGE_DEPUTY"),
        })
            if ((next.OwnPrivilege ^ now.OwnPrivilege).HasFlag(post)) brings.Add(new(Texts.GetStr("GUILD_LEVELUP_NEWRANK"), "", Texts.GetStr(key)));
        if (Data.WANTED_TABLE_DICT.Values.Any(errand => errand.n_GUILDLEVEL == next.GuildRank)) brings.Add(new(Texts.GetStr("GUILD_LEVELUP_TASKADD"), "", Texts.GetStr("GUILD_COMMENT")));
        UI.Open(GuildUpgradeConfirmUI.Id, ask => ask.Setup(Texts.GetStr("GUILD_LEVELUP_CAPTION", GuildSystem.GetGuildRankString(next.GuildRank)), "", "GUILD_RANK_UP", brings, now.RankupScore, now.RankupMoney, Guild.ReqRankupGuild));
    }
}
