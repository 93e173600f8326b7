namespace Varno.Content.Heroes;

/// <summary>A leaf that takes its time at first. A fully charged shot that catches up with it makes a cross of both.</summary>
public sealed class GoldLeafFirstCharge : BasicBullet
{
    private const float StartSpeed = 1.5f, Acceleration = 0.5f, SlowTime = 3.5f, Near = 1;
    private const int UsedUp = 1, Crosses = 2;
    private static readonly float[] Angles = [1, -1, 2, -2];

    private float _age;

    public override bool KeepsLink => true;

    protected override void OnStart()
    {
        _age = 0;
        base.OnStart();
    }

    protected override void Move()
    {
        _age += GameTime.Delta;
        Speed = _age < SlowTime ? StartSpeed + Acceleration * _age : GetBulletData.n_SPEED;
        base.Move();
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (bIsEnd) return;
        if (GetBulletFlagByPerGameSaveData(Crosses)) Cross(Load(Linked));
        else if (Fight.Now.Bullets.Find(Catches) is GoldLeafSecondCharge full)
        {
            if (Shooter!.IsLocalPlayer)
            {
                SendBulletFlagMsg(Crosses);
                full.Tell(UsedUp);
            }
            BulletBase? middle = full.Middle;
            full.BackToPool();
            Cross(middle);
        }
    }

    private bool Catches(BulletBase other) => other is GoldLeafSecondCharge { bIsEnd: false } && Shooter is { } hero && other.refPBMShooter?.SOB == hero
        && Vector3.Distance(other.Transform.Position, Transform.Position) < Near;

    private void Cross(BulletBase? first)
    {
        if (first is GoldLeafSecondSideCharge middle)
        {
            middle.Active(Transform.Position, Direction, TargetMask);
            foreach (float angle in Angles) middle.Leave(angle);
        }
        BackToPool();
    }
}

/// <summary>The fully charged shot. If a leaf of its hero is still on its way, roughly where he aims, it flies there.</summary>
public sealed class GoldLeafSecondCharge : BasicBullet
{
    private const int UsedUp = 1;
    /// <summary>The cosine of how far aside the leaf may be.</summary>
    private const float Roughly = 0.8f;

    protected override void OnStart()
    {
        if (Fight.Now.Bullets.Find(IsAhead) is { } leaf) Turn(WayTo(leaf));
        base.OnStart();
    }

    private Vector3 WayTo(BulletBase leaf) => Vector3.Normalize((leaf.Transform.Position - Transform.Position) with { Z = 0 });

    private bool IsAhead(BulletBase other) => other is GoldLeafFirstCharge { bIsEnd: false } && other.refPBMShooter?.SOB is { } hero && hero == refPBMShooter?.SOB
        && Vector3.Dot(WayTo(other), Direction) > Roughly;

    public override bool KeepsLink => true;

    /// <summary>Of the cross: it pushes if a full charge has learnt to.</summary>
    internal BulletBase? Middle => Load(Linked);

    internal void Tell(int flag) => SendBulletFlagMsg(flag);

    public override void LateUpdateFunc()
    {
        if (GetBulletFlagByPerGameSaveData(UsedUp)) BackToPool();
        else base.LateUpdateFunc();
    }
}

/// <summary>The shot after that: it sets off slowly, and is as fast as the others where its way ends.</summary>
public sealed class GoldLeafThirdCharge : BasicBullet
{
    private const float Starts = 10, Faster = 24;

    protected override void Move()
    {
        Speed = Math.Min(GetBulletData.n_SPEED, Starts + Faster * Age);
        base.Move();
    }
}

/// <summary>The middle of the cross: it flies straight on.</summary>
public sealed class GoldLeafSecondSideCharge : BasicBullet
{
    public override bool KeepsLink => true;

    /// <summary>One more, so many times as far aside as its row tells.</summary>
    internal void Leave(float times)
    {
        if (Load(Linked) is not GoldLeafSideShot next) return;
        next.isMuteSE = true;
        next.SetParam(times * next.GetBulletData.f_ANGLE);
        next.Active(Transform.Position, Direction, TargetMask);
    }
}

/// <summary>One arm of the cross: it backs away aslant, and then flies forward through the others' way.</summary>
public sealed class GoldLeafSideShot : BasicBullet
{
    private const float GoBackDistance = 3, GoBackTime = 1, Starts = 4, Faster = 40, Room = 0.4f;
    /// <summary>Two are gold, and two have already turned green, as old leaf does.</summary>
    private static readonly Color Gold = Color.Hex("#F7C948"), Green = Color.Hex("#7DE8A0");

    private Vector3 _from, _ahead;
    private float _angle, _age, _back;

    internal void SetParam(float angle)
    {
        _angle = angle;
        foreach (ParticleSystem look in SceneObject.GetAllBelow<ParticleSystem>()) look.StartColor = angle > 0 ? Gold : Green;
    }

    private static Vector3 Turned(Vector3 way, float degrees) => Vector3.Transform(way, Rotations.Euler(0, 0, degrees));

    protected override void OnStart()
    {
        (_from, _ahead, _age) = (Transform.Position, Direction, 0);
        // The street and walls behind it leave less room.
        Vector3 way = -Turned(_ahead, -_angle);
        _back = GoBackDistance;
        if (Physics2D.Ray(new(_from.X, _from.Y), new(way.X, way.Y), 2 * GoBackDistance, Layers.Mask("Block", "SemiBlock")) is { Found: true } wall)
            // However aslant it comes, it keeps off the wall itself, or it would end there.
            _back = Math.Clamp(wall.Distance - Room / MathF.Max(0.01f, -Vector2.Dot(new(way.X, way.Y), wall.Normal)), 0, GoBackDistance);
        base.OnStart();
    }

    protected override bool IsOver => _age > GoBackTime && base.IsOver;

    protected override void Move()
    {
        bool backed = _age < GoBackTime;
        _age += GameTime.Delta;
        if (_age < GoBackTime)
        {
            float left = 1 - _age / GoBackTime;
            Transform.Position = _from - Turned(_ahead, -_angle) * (_back * (1 - left * left * left));
            Rest();
            return;
        }
        if (backed)
        {
            Turn(Turned(_ahead, -_angle / 2));
            Flown = 0;
        }
        Speed = Math.Min(GetBulletData.n_SPEED, Starts + Faster * (_age - GoBackTime));
        base.Move();
    }

    protected override void Follow()
    {
        if (_age > GoBackTime) base.Follow();
    }
}
