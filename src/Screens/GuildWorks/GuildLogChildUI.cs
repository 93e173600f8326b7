using System.Globalization;
using Varno.Game.Guild;
using Varno.Screens.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>The page of the guild's hall that tells what has happened, the newest first, with a line for each new day.</summary>
public sealed class GuildLogChildUI : VarnoChildUIBase
{
    private const int Visible = 10;

    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private GuildLogCell cell = null!;

    /// <summary>A day comes without an entry.</summary>
    internal List<(DateTime Time, NetGuildLog? Entry)> Lines { get; } = [];

    public override void Setup()
    {
        Lines.Clear();
        foreach (IGrouping<DateTime, NetGuildLog> day in GuildSystem.Instance.LogListCache.GroupBy(entry => TimeOf(entry).Date))
        {
            Lines.Add((day.Key, null));
            Lines.AddRange(day.Select(entry => (TimeOf(entry), (NetGuildLog?)entry)));
        }
        scrollRect.Fill(cell.SceneObject, Visible, Lines.Count);

        static DateTime TimeOf(NetGuildLog entry) => DateTimeHelper.FromEpochLocalTime(entry.LogTime);
    }
}

/// <summary>Something that has happened in the guild, or the day on which the lines below it did.</summary>
public sealed class GuildLogCell : ScrollIndexCallback
{
    [Bound] private Text _log = null!, _logTime = null!, _textDate = null!;
    [Bound] private SceneObject row = null!;

    public override void ScrollCellIndex(int idx)
    {
        (DateTime time, NetGuildLog? entry) = SceneObject.GetAbove<GuildLogChildUI>()!.Lines[idx];
        row.IsOn = entry is not null;
        _textDate.Value = entry is null ? time.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture) : "";
        if (entry is null) return;
        _logTime.Value = time.ToString("HH:mm:ss", CultureInfo.InvariantCulture);
        _log.Value = TextOf(entry);
    }

    private static string TextOf(NetGuildLog entry)
    {
        string name = GuildTexts.NameOf(entry.PlayerID);
        switch ((GuildLogType)entry.LogType)
        {
            case GuildLogType.GuildLogAdd: return Texts.GetStr("GUILD_LOG_ADD", name);
            case GuildLogType.GuildLogLeave: return Texts.GetStr("GUILD_LOG_LEAVE", name);
            case GuildLogType.GuildLogKickout: return Texts.GetStr("GUILD_LOG_KICKOUT", name);
            case GuildLogType.GuildLogMoney: return Texts.GetStr("GUILD_LOG_MONEY", name, entry.Money.Grouped());
            case GuildLogType.GuildLogPillarOpen: return Texts.GetStr("GUILD_LOG_POWEROPEN", name, Data.ORE_TABLE_DICT.TryGetValue(entry.EventID, out ORE_TABLE? ore) ? OreLine.NameOf(new(ore)) : "---", entry.Money.Grouped());
            case GuildLogType.GuildLogPillarClose: return Texts.GetStr("GUILD_LOG_POWERCLOSE", name);
            case GuildLogType.GuildLogWanted: return Texts.GetStr("GUILD_LOG_WANTED", name, entry.Score.Grouped());
            case GuildLogType.GuildLogChangeLeader: return Texts.GetStr("GUILD_LOG_CHAIRMAN", name);
            default:
                Log.Error("Unhandled Log : " + JsonHelper.Serialize(entry));
                return "";
        }
    }
}
