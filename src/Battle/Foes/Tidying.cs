using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>
/// Wardens are tidy: whoever stands around while they fight is taken for ware, and a firing box comes down on him. A line shows where, and leaves him time to go.
/// Whoever keeps moving never meets one. The host sees who stands around; all games hear where the box falls.
/// </summary>
internal sealed class Tidying(BossController warden)
{
    /// <summary>Ticks: so long somebody may stand there, and so much earlier the line is seen.</summary>
    private const int Patience = 4 * TicksASecond, Notice = 24;
    /// <summary>Units: who stays so near has not moved, and from so high above his feet it falls.</summary>
    private const float Near = 1.2f, High = 4.1f, Roof = 1;
    private const float Reads = 4;
    private static readonly Quaternion Down = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2);

    /// <summary>The row of what comes down.</summary>
    public static SKILL_TABLE Box => Data.SKILL_TABLE_DICT[40005];

    private readonly Dictionary<VarnoCharacter, (float Place, int Ticks)> _stands = [];
    private readonly List<(Vector3 Foot, int Tick)> _comes = [];
    /// <summary>The player has read why.</summary>
    private bool _isTold;

    public void Begin()
    {
        _stands.Clear();
        _comes.Clear();
        _isTold = false;
    }

    /// <summary>In each tick of his fight. Of several Wardens the first one sees to it.</summary>
    public void LogicUpdate()
    {
        for (int i = _comes.Count - 1; i >= 0; i--)
        {
            if (GameFrame < _comes[i].Tick) continue;
            Vector3 foot = _comes[i].Foot;
            _comes.RemoveAt(i);
            warden.Weapons.Shoot(Box, Above(foot), -Vector3.UnitY);
        }
        if (!StageUpdate.bIsHost || Fight.Now.Foes.Find(static foe => foe.mEnemy is BossController { IsBoss: true, InGame: true, Hp: > 0 }) is { } first && first.mEnemy != warden) return;
        foreach (VarnoCharacter hero in Fight.Now.Players) Watch(hero);
    }

    private void Watch(VarnoCharacter hero)
    {
        float now = hero.Legs.LogicPosition.vec3.X;
        (float place, int ticks) = _stands.GetValueOrDefault(hero, (now, 0));
        // Whom a blow has pushed along has not gone there himself.
        if (hero.CurMainStatus == MainStatus.HURT) place = now;
        if (MathF.Abs(now - place) > Near || hero is not { Hp: > 0, AllowAutoAim: true } || hero.IsUnBreak()) (place, ticks) = (now, 0);
        else if (++ticks == Patience)
        {
            ticks = -Notice;
            warden.PutsAway(hero.Legs.LogicPosition);
        }
        _stands[hero] = (place, ticks);
    }

    /// <summary>All games have heard that somebody stood there.</summary>
    public void Send(Vector3 foot)
    {
        _comes.Add((foot, GameFrame + Notice));
        warden.PlaySE("BossSE", "tidy_ready");
        warden.Warn(Above(foot), foot, (float)Notice / TicksASecond);
        FxManager.Instance.Play("fxuse_firing_box_000", Above(foot), Down, new StageFXParam { By = warden });
        FxManager.Instance.Play("fxuse_firing_box_001", foot, Quaternion.Identity, new StageFXParam { By = warden });
        if (_isTold || StageUpdate.GetMainPlayerVC() is not { } own || Vector3.Distance(own.Legs.LogicPosition.vec3, foot) > Near) return;
        _isTold = true;
        BattleInfoUI.Instance?.ShowTimeHintMsg("BATTLE_STANDS_AROUND", 0, 0, Reads);
    }

    /// <summary>As high as there is room.</summary>
    private static Vector3 Above(Vector3 foot)
    {
        Hit2D roof = Physics2D.Ray(new(foot.X, foot.Y + Roof), Vector2.UnitY, High - Roof, Layers.Mask("Block"));
        return foot with { Y = roof.Found ? roof.Point.Y - Roof / 2 : foot.Y + High };
    }
}
