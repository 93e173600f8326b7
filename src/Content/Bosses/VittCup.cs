using static Varno.Content.Bosses.VittCup.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of Vitt's cups: lifts its lid, goes to its place, does one thing, and goes home. Whoever hits it hits him.</summary>
public abstract class VittCup : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Open, Close, Move, Skill }

    protected const int Body = 0, Attack = 1;
    private const float LidTime = 0.6f;
    /// <summary>Thousandths a second.</summary>
    private const int MoveSpeed = 6000;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    private Vector3 _born, _place;
    private Action<int>? _told;
    /// <summary>What it had when he last heard of it.</summary>
    private int _health;
    private VarnoCharacter? _prey;

    /// <summary>Some of them do what they do where they are.</summary>
    protected virtual bool GoesOut => false;

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, bDeadShock, _born, _place, _told) = (true, false, NowPos, NowPos, null);
        Arm(_body, Body);
        Go(Open);
    }

    /// <summary>Where it may go, whom it is for, and who hears what it suffers.</summary>
    public void Leave(Vector3 place, VarnoCharacter? prey, Action<int> told) => (_place, _prey, _told, _health) = (GoesOut ? place : NowPos, prey, told, Hp);

    protected override void Statuses()
    {
        On(Open, "open").Enter(() => PlaySE("BossSE", "vitt_open")).For(LidTime).Then(Move);
        On(Move, "open_loop").Enter(() => MoveTo(_place, MoveSpeed)).Until(Arrived).Then(Skill);
        On(Move, 1, "open_loop").Enter(() => { Arm(_body, Body); MoveTo(_born, MoveSpeed); }).Until(Arrived).Then(Close);
        On(Close, "shut").Enter(Stop).For(LidTime).Then(BackToPool);
    }

    /// <summary>The host may say with which phase all copies go on.</summary>
    protected override void Begin(int status) => Go((MainStatus)status, Heard?.nParam0 ?? 0);

    /// <summary>It has done its one thing.</summary>
    protected void GoHome() => Go(Move, 1);
    /// <summary>Whoever touches it from now on feels what it does, not what it is.</summary>
    protected void Sharpen() => Arm(_body, Attack);

    protected VarnoCharacter? Prey => _prey is { Hp: > 0 } prey && Exists(prey) ? prey : NearestOfAll;

    /// <summary>Eight ways lead to everybody.</summary>
    protected void Rush(Vector3 way, int speed)
    {
        way = Vector3.Normalize(way with { Z = 0 });
        if (way.X != 0) UpdateDirection(MathF.Sign(way.X));
        Motion.Velocity = new((int)MathF.Round(way.X) * speed, (int)MathF.Round(way.Y) * speed, 0);
    }

    public override int Hurt(HurtPassParam hit)
    {
        int left = base.Hurt(hit), lost = _health - Math.Max(left, 0);
        _health -= lost;
        if (hit.nSubPartID >= 0) _told?.Invoke(lost);
        return left;
    }
}
