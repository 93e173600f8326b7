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
        gauge.Amount = hasNext ? (float)guild.Score / setting.RankupScore : 0;
        textScore.Value = hasNext ? $"{guild.Score.Grouped()}/{setting.RankupScore.Grouped()}" : "--/--";
    }
}
