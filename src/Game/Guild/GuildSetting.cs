using System.Diagnostics.CodeAnalysis;

namespace Varno.Game.Guild;

/// <summary>What a rank allows a guild.</summary>
public sealed class GuildSetting
{
    public int GuildRank { get; }
    public int MemberLimit { get; }
    /// <summary>The posts that there are.</summary>
    public GuildPrivilege OwnPrivilege { get; }
    // What the next rank asks for.
    public int RankupScore { get; }
    public int RankupMoney { get; }
    public int MaxPowerTowerLevel { get; }
    /// <summary>The steps of the donation box, the lowest first. They are read only where somebody asks for them.</summary>
    public List<GuildZuquakDonateSetting> ZuquakDonateSettings { get; } = [];
    // How the houses look; empty for one that isn't there yet.
    public string ModelNameLobby { get; }
    public string ModelNameGuildBoss { get; }
    public string ModelNameWanted { get; }
    public string ModelNamePowerTower { get; }

    private GuildSetting(GUILD_MAIN row, bool withDonations)
    {
        (GuildRank, MemberLimit, OwnPrivilege) = (row.n_ID, row.n_GUILD_NUMBER, (GuildPrivilege)row.n_GUILD_CLASS);
        (RankupScore, RankupMoney, MaxPowerTowerLevel) = (row.n_GUILD_INTEGRAL, row.n_GUILD_MONEY, row.n_POWER_UPMAX);
        (ModelNameLobby, ModelNameGuildBoss) = (Model(row.s_GUILD_MODEL_1), Model(row.s_GUILD_MODEL_2));
        (ModelNameWanted, ModelNamePowerTower) = (Model(row.s_GUILD_MODEL_3), Model(row.s_GUILD_MODEL_4));
        if (withDonations && GuildZuquakDonateSetting.TryGetSettingsByGroup(row.n_GUILD_BOX, out List<GuildZuquakDonateSetting>? steps)) ZuquakDonateSettings = steps;

        static string Model(string name) => name == "null" ? "" : name;
    }

    public static bool TryGetSettingByGuildRank(int rank, [NotNullWhen(true)] out GuildSetting? setting, bool withDonations) =>
        (setting = Data.GUILD_MAIN_DICT.TryGetValue(rank, out GUILD_MAIN? row) ? new(row, withDonations) : null) is not null;
}

/// <summary>A step of the donation box: from so much on, everybody may draw.</summary>
public sealed record GuildZuquakDonateSetting(int Threshold, int GachaId)
{
    private const int Steps = 4;

    public static bool TryGetSettingsByGroup(int group, [NotNullWhen(true)] out List<GuildZuquakDonateSetting>? steps)
    {
        steps = [.. Data.BOXGACHA_TABLE_DICT.Values.Where(box => box.n_GROUP == group).OrderBy(box => box.n_PRE).Select(box => new GuildZuquakDonateSetting(box.n_PRE, box.n_GACHA))];
        if (steps.Count == Steps) return true;
        Log.Error($"ZuquakDonateSetting Count of Group {group} Mismatch : {steps.Count} != {Steps}");
        steps = null;
        return false;
    }

    public static bool TryGetSettingsByGuildRank(int rank, [NotNullWhen(true)] out List<GuildZuquakDonateSetting>? steps)
    {
        if (Data.GUILD_MAIN_DICT.TryGetValue(rank, out GUILD_MAIN? row)) return TryGetSettingsByGroup(row.n_GUILD_BOX, out steps);
        Log.Error($"Invalid Guild Rank {rank}");
        steps = null;
        return false;
    }
}
