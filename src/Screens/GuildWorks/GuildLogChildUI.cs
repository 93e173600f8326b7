using Varno.Game.Guild;
using Varno.Screens.Guild;

namespace Varno.Screens.GuildWorks;

/// <summary>The page of the guild's hall that tells what has happened, the newest first, with a line for each new day.</summary>
public sealed class GuildLogChildUI : VarnoChildUIBase
{
    [Bound] private LoopScroll scrollRect = null!;
    [Bound] private GuildLogCell cell = null!;

    public override void Setup()
    {
        List<LogLine> lines = [];
        foreach (IGrouping<DateTime, NetGuildLog> day in GuildSystem.Instance.LogListCache.GroupBy(entry => TimeOf(entry).Date))
        {
            lines.Add(new(day.Key, null));
            lines.AddRange(day.Select(entry => new LogLine(TimeOf(entry), entry)));
        }
        scrollRect.Show(cell, lines);

        static DateTime TimeOf(NetGuildLog entry) => DateTimeHelper.FromEpochLocalTime(entry.LogTime);
    }
}

/// <summary>A day comes without an entry.</summary>
public sealed record LogLine(DateTime Time, NetGuildLog? Entry);

/// <summary>Something that has happened in the guild, or the day on which the lines below it did.</summary>
public sealed class GuildLogCell : ListCell<LogLine>
{
    [Bound] private Text _log = null!, _logTime = null!, _textDate = null!;
    [Bound] private SceneObject row = null!;

    protected override void Show(LogLine line)
    {
        (DateTime time, NetGuildLog? entry) = line;
        row.IsOn = entry is not null;
        _textDate.Value = entry is null ? time.ToDayString() : "";
        if (entry is null) return;
        _logTime.Value = time.ToTimeString();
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
