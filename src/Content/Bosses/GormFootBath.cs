using static Varno.Content.Bosses.GormFootBath.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>EM201. A small tub who does what the large one does, a moment later.</summary>
public sealed class GormFootBath : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, FindPlayer, Skill0, Skill1, Skill2, Skill3 }

    private const int Touch = 0, Soap = 1, Bar = 2;
    private static readonly Vector3 Tap = new(0, 0.8f, 0);

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private bool _twice;

    protected override void OnSpawned() => Go(Idle);

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Strikes(Touch, _body).Enter(StopX).Until(static () => false);
        On(Skill0, "skill_03_start").Strikes(Touch, _body).Enter(LookAhead).Then(1);
        On(Skill0, 1, "skill_03_loop").Strikes(Touch, _body).Enter(() => Throw(Soap)).Then(Idle);
        On(Skill3, "skill_01_start").Strikes(Touch, _body).Enter(LookAhead).Then(1);
        On(Skill3, 1, "skill_01_loop").Strikes(Touch, _body).Enter(() => Throw(Bar)).Then(Idle);
    }

    /// <summary>Not before it has finished what it does.</summary>
    public void DoAsHe(bool hops, bool twice)
    {
        if (!Is(Idle)) return;
        _twice = twice;
        Go(hops ? Skill3 : Skill0);
    }

    private void LookAhead()
    {
        if (Seek()) UpdateDirection();
    }

    private void Throw(int slot)
    {
        PlaySE("BossSE", "gorm_soap");
        Fire(slot, NowPos + Tap, Ahead);
        if (_twice) Fire(slot, NowPos + 2 * Tap, Ahead);
    }
}
