using static Varno.Content.Bosses.Laag.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Half a wall that moves house: brick after brick flies to the other side, and nothing hurts him until the last one is there. In between he only looks, hotly.</summary>
public sealed class Laag : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Die }

    private const int Touch = 0, Brick = 1, Gaze = 2, Parts = 3, Mortar = 4, Looks = 3, Both = 2;
    private const float Beyond = 0.4f, Slit = 0.06f;
    /// <summary>His bricks come from so far beside his place.</summary>
    private const float FromFar = 16;
    /// <summary>Units to the other place, and milliseconds from brick to brick.</summary>
    private const float Spacing = 12;
    private const int SplitTime = 350;
    private static readonly Vector3 Eye = new(0, 1.7f, 0);
    /// <summary>The order in which they leave, and arrive.</summary>
    private static readonly int[] Order = [16, 11, 20, 6, 10, 2, 15, 19, 9, 1, 5, 14, 0, 18, 13, 8, 4, 17, 12, 3, 7];

    [Part("House")] private readonly Transform _house = null!;
    [Part("HouseCollide")] private readonly CollideBullet _walls = null!;

    private readonly Transform[] _here = new Transform[Order.Length], _there = new Transform[Order.Length];
    private Transform _eye = null!, _nextEye = null!;
    private int _sent, _arrived, _looked, _looks;

    public Laag() => BodySlot = Touch;

    /// <summary>Between two looks he thinks.</summary>
    protected override int Pause => 1000;

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < Order.Length; i++) (_here[i], _there[i]) = (ModelTransform!.FindDeep($"Brick{i}")!, _house.FindDeep($"Brick{i}")!);
        (_eye, _nextEye) = (ModelTransform!.FindDeep("Eye")!, _house.FindDeep("Eye")!);
        // On his way it is shut.
        _nextEye.FindDeep("Iris")!.LocalScale = new(1, Slit, 1);
    }

    protected override void OnSpawned()
    {
        _looked = 0;
        Settle();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersInParts(Debut, _here, static _ => new(FromFar, 0, 0), "laag_brick").Enter(() => _eye.SceneObject.IsOn = false).Then(() => { LookFrom(there: false); Sound("laag_open"); Land(); Go(Debut, 2); });
        Readies("laag_ready");
        Rests(Idle);
        Move(Skill0, "skill_04", warns: () => Sound("laag_shut")).Enter(Leave).Each(Send).Until(() => _arrived == Order.Length).Then(Arrive);
        On(Skill0, 2, "skill_04_end").Enter(() => Sound("laag_open")).Then(Idle);
        Move(Skill1, "skill_03", warns: () => _looks = 0).At(0.2f, Stare).Then(() => Go(Skill1, ++_looks < Both ? 3 : 2));
        AimsAnew(Skill1, 3, 1);
        Dies(Die).Enter(Settle).At(0.36f, Explode);
    }

    protected override void StartFight()
    {
        LookFrom(there: false);
        base.StartFight();
    }

    /// <summary>Three looks, then he moves.</summary>
    protected override Enum NextMove() => _looked++ % (Looks + 1) < Looks ? Skill1 : Skill0;

    private void Stare()
    {
        Sound("laag_look");
        FireAt(Gaze, NowPos + Eye);
    }

    private void Leave()
    {
        (_sent, _arrived, IsAway) = (0, 0, true);
        CallCompany();
        // Fresh mortar is good for him.
        Heal(EnemyData!.n_ATK * (int)EnemyWeapons[Mortar].BulletData!.f_EFFECT_X / 100);
        bool isLeft = NowPos.X < Room.Center.X;
        _house.Position = NowPos with { X = Inside(NowPos.X + (isLeft ? Spacing : -Spacing), 2), Z = _house.Position.Z };
        Body(Parts);
    }

    private void Send()
    {
        if (_sent == Order.Length || AiTimer.GetMillisecond() < _sent * SplitTime) return;
        int k = Order[_sent++];
        _here[k].SceneObject.IsOn = false;
        if (_sent == Order.Length / 2) Harmless();
        Vector3 from = _here[k].Position with { Z = 0 }, way = _there[k].Position with { Z = 0 } - from;
        if (Fire(Brick, from, way) is not BasicBullet brick)
        {
            Lay();
            return;
        }
        brick.FreeDISTANCE = way.Length() + Beyond;
        brick.BackCallback = _ => Lay();
    }

    /// <summary>The next one is in its place, whatever became of it on the way.</summary>
    private void Lay()
    {
        if (!Is(Skill0) || _arrived == Order.Length) return;
        _there[Order[_arrived++]].SceneObject.IsOn = true;
        LookFrom(there: _arrived >= Order.Length / 2);
        Sound("laag_brick");
        if (_arrived == Order.Length / 2) Arm(_walls, Parts);
    }

    /// <summary>His eye is where most of his bricks are: alone in the air it would look lost.</summary>
    private void LookFrom(bool there) => (_eye.SceneObject.IsOn, _nextEye.SceneObject.IsOn) = (!there, there);

    /// <summary>Whoever comes back finds each brick where it is by now. Those that still fly are laid.</summary>
    protected override void Recognise()
    {
        base.Recognise();
        if (!Is(Skill0)) return;
        foreach (int brick in Order.AsSpan(0, _sent)) _here[brick].SceneObject.IsOn = false;
        foreach (int brick in Order.AsSpan(0, _arrived)) _there[brick].SceneObject.IsOn = true;
        LookFrom(there: _arrived >= Order.Length / 2);
        while (_arrived < _sent) Lay();
    }

    private void Arrive()
    {
        Controller.SetLogicPosition(new VInt3(_house.Position with { Z = 0 }));
        Transform.Position = _house.Position with { Z = 0 };
        Settle();
        IsAway = false;
        Go(Skill0, 2);
        Land();
    }

    /// <summary>All of him is in one place.</summary>
    private void Settle()
    {
        (_sent, _arrived) = (0, 0);
        _walls.BackToPool();
        _house.LocalPosition = new(0, 0, _house.LocalPosition.Z);
        LookFrom(there: false);
        foreach (Transform brick in _here) brick.SceneObject.IsOn = true;
        foreach (Transform brick in _there) brick.SceneObject.IsOn = false;
    }
}
