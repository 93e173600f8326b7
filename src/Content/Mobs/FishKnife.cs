using System.Globalization;
using static Varno.Content.Mobs.FishKnife.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>
/// Floats up to a hero. Near him it poses and spins, and a hit sends it off the way it points just then;
/// farther away it dashes, three times out of the corners of the room.
/// </summary>
public class FishKnife : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5 }

    private const int MoveSpeed = 4500, AssaultSpeed = 9000, Edge = 0, Point = 1, Corners = 4, ActionTimes = 3;
    private const float NextStatusTime = 1, StopTime = 0.5f, SK3AssaultTime = 0.8f, SK5AssaultTime = 2.5f, Warning = 0.4f, Swish = 0.4f, JudgeDis = 3, Behind = 2, UpWallDis = 15;

    private static readonly Vector3 Chest = new(0, 0.75f, 0);
    private static readonly MainStatus[] Close = [Skill0, Skill1, Skill2], Far = [Skill0, Skill4, Skill5, Skill2];

    [Part("CollideBullet")] private readonly CollideBullet _blade = null!;

    private MainStatus[] _circuit = Close;
    private string _corners = "";
    private int _step, _dash;
    private float _spun;
    private bool _wasHit;
    private Vector3 _goal, _way;
    private Arena _room;

    public FishKnife() => AimPoint = new(0, 0.55f, 0);

    /// <summary>No wall stops it: it comes out of them.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        PassesWalls();
    }

    protected override void OnSpawned()
    {
        (Motion.IgnoreGravity, _circuit, _step) = (true, Close, 0);
        Controller.collisionMask = Layers.Mask("Block", "BlockEnemy");
        // A street may go on far beyond what the fight shows.
        _room = Arena.Around(this, default).Within(Arena.Picture);
        PassesWalls();
        Arm(_blade, Edge);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Rest).For(NextStatusTime).Then(Choose);
        On(Skill0, "run_loop").Sounds("knife_glide").Enter(() => Fly(Aim(), MoveSpeed)).Until(HasPassed).Then(Judge);
        On(Skill1, "skill_01").Enter(Stop).Then(Idle);
        On(Skill2, "spin").Sounds("knife_spin").Enter(() => { _wasHit = false; Fly(Aim(), MoveSpeed); }).Each(StayInside).Until(() => _wasHit || Played > 2 && HasPassed()).Then(() => Go(_wasHit ? Skill3 : Idle));
        On(Skill3, "stopped").Sounds("knife_point").Enter(Stagger).PointsAlong(() => _way).For(StopTime).Then(1);
        On(Skill3, 1, "skill_02_loop").Sounds("knife_swish", Swish).Strikes(Point, _blade).Enter(() => Fly(_way, AssaultSpeed)).PointsAlong(() => _way).Each(StayInside).For(SK3AssaultTime).Then(Idle);
        On(Skill4, "skill_02_start").Sounds("knife_point").Enter(Threaten).PointsAlong(() => _way).For(Warning).Then(1);
        On(Skill4, 1, "skill_02_loop").Sounds("knife_swish", Swish).Strikes(Point, _blade).Enter(() => Fly(_way, AssaultSpeed)).PointsAlong(() => _way).Until(HasPassed).Then(Idle);
        On(Skill5).Enter(() => _dash = 0).Until(static () => true).Then(1);
        On(Skill5, 1, "skill_02_start").Sounds("knife_point").Enter(Hide).PointsAlong(() => _way).For(Warning).Then(2);
        On(Skill5, 2, "skill_02_loop").Sounds("knife_swish", Swish).Strikes(Point, _blade).Enter(() => Fly(_way, AssaultSpeed)).PointsAlong(() => _way).Until(() => _dash < ActionTimes - 1 ? IsThrough() : HasPassed()).Then(() => Go(++_dash < ActionTimes ? Skill5 : Idle, _dash < ActionTimes ? 1 : 0));
    }

    private void Rest()
    {
        Stop();
        Arm(_blade, Edge);
    }

    private void Choose()
    {
        if (!CheckHost() || !Seek()) return;
        MainStatus next = _circuit[_step++ % _circuit.Length];
        Decide(next, text: next == Skill5 ? DrawCorners() : null);
    }

    /// <summary>Three of the four, and never the same twice in a row.</summary>
    private static string DrawCorners()
    {
        Span<char> corners = stackalloc char[ActionTimes];
        int last = -1;
        for (int i = 0; i < ActionTimes; i++)
        {
            int next = VarnoBattleUtility.Random(0, Corners);
            last = next == last ? (next + 1) % Corners : next;
            corners[i] = (char)('0' + last);
        }
        return new(corners);
    }

    protected override void Begin(int status)
    {
        if (status == (int)Skill5) _corners = Heard?.sParam0 is { Length: ActionTimes } text && int.TryParse(text, CultureInfo.InvariantCulture, out _) ? text : "012";
        base.Begin(status);
    }

    /// <summary>The way to whoever is nearest, whom it faces; upward when nobody is there.</summary>
    private Vector3 Aim()
    {
        if (!Seek()) return Vector3.UnitY;
        UpdateDirection();
        // By where both are, not by what is drawn: close to him a breath of his would send it elsewhere.
        return Target!.Controller.LogicPosition.vec3 + Chest - NowPos - AimPoint;
    }

    private void Fly(Vector3 way, int speed)
    {
        _goal = NowPos + way;
        Motion.Velocity = way == Vector3.Zero ? VInt3.zero : new(Vector3.Normalize(way) * (speed * 0.001f));
    }

    /// <summary>Only on its way through the corners it leaves the room.</summary>
    private void StayInside()
    {
        Vector3 at = NowPos;
        if (Motion.Velocity.x < 0 ? at.X <= _room.Min.X : at.X >= _room.Max.X) Motion.Velocity.x = 0;
        if (Motion.Velocity.y < 0 ? at.Y <= _room.Min.Y : at.Y >= _room.Max.Y) Motion.Velocity.y = 0;
    }

    /// <summary>It flies away from where it wanted to go.</summary>
    private bool HasPassed() => Vector3.Dot(_goal - NowPos, Motion.Velocity.vec3) <= 0;

    private void Judge()
    {
        MainStatus[] next = Seek() && Vector3.Distance(Middle(Target!), AimPosition) < JudgeDis ? Close : Far;
        (_circuit, _step) = (next, 1);
        Go(Idle);
    }

    /// <summary>It holds still as it stands, and points somewhere.</summary>
    private void Stagger()
    {
        Stop();
        (float sin, float cos) = SteadyMath.SinCos((_spun % 1 + 0.25f) * 2 * MathF.PI);
        _way = new(Side * sin, cos, 0);
        Warn(AimPosition, AimPosition + _way * (SK3AssaultTime * AssaultSpeed * 0.001f), StopTime);
    }

    private void Threaten()
    {
        Stop();
        _way = Aim();
        Warn(AimPosition, AimPosition + Vector3.Normalize(_way) * Vector3.Distance(default, _way) * 1.5f, Warning);
    }

    private void Hide()
    {
        int corner = _corners[_dash] - '0';
        float top = _room.Max.Y - _room.Min.Y > UpWallDis ? _room.Min.Y + UpWallDis : _room.Max.Y;
        Controller.SetLogicPosition(new(new Vector3(corner < 2 ? _room.Min.X - Behind : _room.Max.X + Behind, corner % 2 == 0 ? top - 1 : _room.Min.Y + 0.5f, 0)));
        Threaten();
    }

    private bool IsThrough() => AiTimer.GetMillisecond() > SK5AssaultTime * 1000 || HasPassed() && (NowPos.X < _room.Min.X - Behind || NowPos.X > _room.Max.X + Behind || NowPos.Y < _room.Min.Y);

    /// <summary>It flies through floors.</summary>
    public override bool IsImmunityDeadArea() => true;

    /// <summary>Whoever hits it while it spins chooses its way.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        if (Is(Skill2) && Played > 0.5f && !_wasHit) (_wasHit, _spun) = (true, Played);
        return base.Hurt(hit);
    }
}
