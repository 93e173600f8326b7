using Varno.Game.Events;
using Varno.Game.Stages;

namespace Varno.Screens.Challenges;

/// <summary>A boss looks on while his stage is told about.</summary>
public sealed class BossStandUI : VarnoUIBase, IBossScreen
{
    [Bound] private BossPicture rootBossImage = null!;

    public void Setup(string introKey)
    {
        if (!introKey.IsNullString()) rootBossImage.Show(introKey);
    }
}
