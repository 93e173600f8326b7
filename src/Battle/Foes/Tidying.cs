using System.Globalization;
using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>
/// Wardens are tidy: whoever stands around while they fight is taken for ware, and a firing box comes down on him. A line shows where, and leaves him time to go.
/// Whoever keeps moving never meets one. The host sees who stands around; all games hear where the box falls.
/// </summary>
internal sealed class Tidying(BossController warden)
{
    /// <summary>No status, but the news that somebody has stood around for too long.</summary>
    public const int Stood = -3;
    /// <summary>Ticks: so long somebody may stand there, and so much earlier the line is seen.</summary>
    private const int Patience = 4 * TicksASecond, Notice = 24;
    /// <summary>Units: who stays so near has not moved, and from so high above his feet it falls.</summary>
    private const float Near = 1.2f, High = 3.4f, Roof = 1;
    private const float Reads = 4;
    private static readonly Quaternion Down = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2);

    /// <summary>The row of what comes down, and the words that tell why.</summary>
    public const int BoxId = 40005;
    public const string Why = "BATTLE_STANDS_AROUND";
    public static SKILL_TABLE Box => Data.SKILL_TABLE_DICT[BoxId];

    /// <summary>Where each stands since so many ticks, and where he was in the last one.</summary>
    private readonly Dictionary<VarnoCharacter, (float Place, int Ticks, float Last)> _stands = [];
    /// <summary>Where boxes will fall, and how long after he began.</summary>
    private readonly Queue<(Vector3 Foot, int Tick)> _comes = [];
    [Tick] private int _began;
    /// <summary>The player has read why.</summary>
    private bool _isTold;

    private int Now => GameFrame - _began;

    public void Begin()
    {
        _stands.Clear();
        _comes.Clear();
        (_began, _isTold) = (GameFrame, false);
    }

    /// <summary>In each tick of his fight.</summary>
    public void LogicUpdate()
    {
        while (_comes.TryPeek(out (Vector3 Foot, int Tick) next) && next.Tick <= Now)
        {
            _comes.Dequeue();
            warden.Weapons.Shoot(Box, Above(next.Foot), -Vector3.UnitY);
        }
        if (!StageUpdate.bIsHost || !IsFirst) return;
        foreach (VarnoCharacter hero in Fight.Now.Players) Watch(hero);
    }

    /// <summary>Of several Wardens the first one who fights sees to it.</summary>
    private bool IsFirst => (Fight.Now.Foes.Find(static foe => foe.mEnemy is BossController { IsBoss: true, InGame: true, Hp: > 0, Fights: true })?.mEnemy ?? warden) == warden;

    /// <summary>Somebody or something holds him, a talk has stopped him, or his player is away.</summary>
    private static bool IsHeld(VarnoCharacter hero) => hero.LockInput || hero.bLockInputCtrl || hero.Holds.NoMoves > 0 || hero.IsLeftAlone;

    private void Watch(VarnoCharacter hero)
    {
        float now = hero.Legs.LogicPosition.vec3.X;
        (float place, int ticks, float last) = _stands.GetValueOrDefault(hero, (now, 0, now));
        // So far a blow has pushed him, and he has not gone there himself.
        if (hero.CurMainStatus == MainStatus.HURT) place += now - last;
        if (MathF.Abs(now - place) > Near || hero is not { Hp: > 0, AllowAutoAim: true } || hero.IsUnBreak()) (place, ticks) = (now, 0);
        else if (!IsHeld(hero) && ++ticks == Patience)
        {
            ticks = -Notice;
            Tell(hero.Legs.LogicPosition);
            // One box is for all who stand there.
            foreach (VarnoCharacter friend in Fight.Now.Players)
                if (Vector3.Distance(friend.Legs.LogicPosition.vec3, hero.Legs.LogicPosition.vec3) < Near) _stands[friend] = (friend.Legs.LogicPosition.vec3.X, ticks, friend.Legs.LogicPosition.vec3.X);
        }
        _stands[hero] = (place, ticks, now);
    }

    /// <summary>For all players the box comes down where the host has seen him stand.</summary>
    private void Tell(VInt3 foot)
    {
        if (!StageUpdate.gbIsNetGame) Send(foot);
        else StageUpdate.RegisterSendAndRun(warden.sNetSerialID, Stood, string.Create(CultureInfo.InvariantCulture, $"{foot.x},{foot.y}"));
    }

    /// <summary>All games hear it.</summary>
    public void Hear(string told)
    {
        if (told.Split(',') is [var x, var y]) Send(new(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture), 0));
    }

    private void Send(VInt3 place)
    {
        Vector3 foot = place.vec3;
        _comes.Enqueue((foot, Now + Notice));
        warden.PlaySE("BossSE", "tidy_ready");
        warden.Warn(Above(foot), foot, (float)Notice / TicksASecond);
        FxManager.Instance.Play("fxuse_firing_box_000", Above(foot), Down, new StageFXParam { By = warden });
        FxManager.Instance.Play("fxuse_firing_box_001", foot, Quaternion.Identity, new StageFXParam { By = warden });
        if (_isTold || StageUpdate.GetMainPlayerVC() is not { } own || Vector3.Distance(own.Legs.LogicPosition.vec3, foot) > Near) return;
        _isTold = true;
        BattleInfoUI.Instance?.ShowTimeHintMsg(Why, 0, 0, Reads, isLow: true);
    }

    /// <summary>As high as there is room.</summary>
    private static Vector3 Above(Vector3 foot)
    {
        Hit2D roof = Physics2D.Ray(new(foot.X, foot.Y + Roof), Vector2.UnitY, High - Roof, Layers.Mask("Block"));
        return foot with { Y = roof.Found ? roof.Point.Y - Roof / 2 : foot.Y + High };
    }
}
