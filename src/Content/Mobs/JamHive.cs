using static Varno.Content.Mobs.JamHive.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hangs under the ceiling, or on a cord where there is none. When somebody comes near, bees fly out at once, more when its door is open, and then it rests.</summary>
public class JamHive : TouchingEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Summon }

    private const int Bee = 1;
    private const float Reach = 8, Hang = 1.15f, Farther = 8, Turn = MathF.PI / 10;
    private const int SummonNums = 2;
    /// <summary>Seconds that it rests, and that the door stays open.</summary>
    private const float SummonTime = 5, OpenDoorTime = 1;

    [Part("BeePosL")] private readonly Transform _left = null!;
    [Part("BeePosR")] private readonly Transform _right = null!;
    [Part("Cord")] private readonly Transform _cord = null!;

    private bool _isNew, _needsCord;
    private int _flown;

    /// <summary>Bees that it sends at once. Later two come each time its door opens.</summary>
    [TemplateField] public int FirstSummon = 5;

    public JamHive() => (AimPoint, KeepSpawnedMob) = (new(0, 0.6f, 0), true);

    protected override bool Snipes => true;

    protected override void OnSpawned()
    {
        (_isNew, _needsCord, _flown, Motion.IsFixed) = (true, false, 0, true);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop).Each(LookOut);
        On(Summon, "open").Sounds("hive_open").Then(1);
        On(Summon, 1, "open_loop").Enter(() => Release(SummonNums)).For(OpenDoorTime).Then(2);
        On(Summon, 2, "shut").Then(3);
        On(Summon, 3, "idle_loop").For(SummonTime).Then(Idle);
    }

    /// <summary>The stage may still have shifted it after it came.</summary>
    private void LookOut()
    {
        if (_isNew)
        {
            Hit2D ceiling = Physics2D.Ray(new(NowPos.X, NowPos.Y), Vector2.UnitY, Reach, Layers.Mask("Block", "SemiBlock"), Transform);
            if (ceiling.Found) Controller.SetLogicPosition(new(new Vector3(ceiling.Point - new Vector2(0, Hang), 0)));
            (_isNew, _needsCord) = (false, !ceiling.Found);
        }
        if (!TakesForm && Seek()) Decide(Summon);
    }

    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        _cord.SceneObject.IsOn = InGame && _needsCord;
    }

    protected override void Begin(int status)
    {
        Release(FirstSummon);
        base.Begin(status);
    }

    /// <summary>They leave to the right and to the left in turn, each on a way of its own.</summary>
    private void Release(int bees)
    {
        int face = !Seek() ? Side : Target!.Transform.Position.X > NowPos.X ? 1 : -1;
        for (int i = 0; i < bees; i++, _flown++)
        {
            int side = _flown % 2 == 0 ? 1 : -1;
            if (SpawnSubMob((int)EnemyWeapons[Bee].BulletData!.f_EFFECT_X, (side > 0 ? _right : _left).Position, face) is not PipBee bee) continue;
            (float sin, float cos) = SteadyMath.SinCos(_flown % 10 * Turn);
            bee.SetAimRange(Eyes!.Range.X + Farther);
            bee.MoveToPosition(NowPos + side * new Vector3(-sin, cos, 0));
        }
    }
}
