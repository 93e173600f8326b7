using static Varno.Content.Bosses.Hask.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A stove that stays where it stands: breathes fire from above down to the floor, aims with his chimney, lights six columns, and leaves the rest to his gloves.</summary>
public class Hask : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Spray, Shots, Columns, Die = 7 }

    private const int Flame = 0, Coal = 1, Column = 2, Spark = 3, Glove = 4, Salvo = 9;
    private const float Near = 3.2f, Turn = 0.1f, Beat = 0.34f, SprayTime = 1.6f, Highest = 1.2f, Lowest = -0.12f;
    private const float FirstColumn = 2.2f, Apart = 2.9f, Pace = 0.12f, Warning = 0.8f, Rises = 0.15f, Burning = 0.4f, Sky = 12, GloveAt = 3.4f, GloveHeight = 1.6f;
    private static readonly Vector3 Door = new(1.1f, 0.7f, 0), Chimney = new(-0.2f, 4.2f, 0);
    private static readonly Weights<MainStatus> Far = new((Spray, 4), (Shots, 5), (Columns, 3)), Close = new((Spray, 2), (Shots, 8), (Columns, 2));

    [Part("L Fist")] private readonly Transform _left = null!;
    [Part("R Fist")] private readonly Transform _right = null!;
    [Part("Hood")] private readonly Transform _hood = null!;
    [Part("Mouth")] private readonly Transform _mouth = null!;

    private readonly List<CollideBullet> _columns = [];
    private float _aim;
    private int _marked, _risen, _lit, _out, _flames;
    private bool _hasGloves;

    /// <summary>How many columns he lights.</summary>
    protected int Lights { get; set; }

    public Hask() => BodySlot = NoBody;

    protected override void OnCreated()
    {
        base.OnCreated();
        while (Transform.FindDeep($"Column{_columns.Count}") is { } column) _columns.Add(column.SceneObject.Get<CollideBullet>()!);
    }

    protected override void OnSpawned()
    {
        (_hasGloves, Lights) = (false, _columns.Count);
        ShowHands(true);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "hask_glove");
        Readies("hask_stoke");
        Rests(Idle).Enter(PutOnGloves);
        Reaches([Columns], far: 8);
        Reaches([Spray], far: 12);
        Breathes(Move(Spray, "skill_03", warns: () => Stoke(_mouth))).Then(() => Go(Spray, HasOthersBehind ? 3 : 2));
        On(Spray, 3, "skill_03_start").Enter(() => UpdateDirection(-Side)).Then(4);
        Breathes(On(Spray, 4, "skill_03_loop")).Then(2);
        Move(Shots, "skill_01", warns: () => _aim = Side * MathF.PI / 2).Each(Follow).Times(Salvo, Beat, Shoot).Until(() => Played > Salvo * Beat);
        Move(Columns, "skill_02", warns: () => Stoke(_hood)).Enter(() => (_marked, _risen, _lit, _out) = (0, 0, 0, 0)).Each(Light).Until(() => _out == Lights);
        Dies(Die).Enter(PutOut).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        Weights<MainStatus> moves = DistanceX(Target!) < Near ? Close : Far;
        return Vary(() =>
        {
            while (true)
                if (moves.Draw() is var move && Can(move)) return move;
        });
    }

    /// <summary>Shots he always has.</summary>
    protected virtual bool Can(MainStatus move) => true;

    private void ShowHands(bool on) => _left.SceneObject.IsOn = _right.SceneObject.IsOn = on;

    /// <summary>Once: from now on they do what they like, and he has none.</summary>
    private void PutOnGloves()
    {
        if (_hasGloves) return;
        _hasGloves = true;
        foreach (int side in (int[])[-1, 1])
            if (SpawnSubMob((int)EnemyWeapons[Glove].BulletData!.f_EFFECT_X, NowPos + new Vector3(side * GloveAt, GloveHeight, 0), side) is OvenGlove glove) (glove.Floor, Gloves[side < 0 ? 0 : 1]) = (Room.Min.Y, glove);
        ShowHands(false);
    }

    /// <summary>One sees where the fire will come out.</summary>
    private void Stoke(Transform place)
    {
        Effect("fxuse_hask_stoke", place);
        Sound("hask_stoke");
    }

    private Phase Breathes(Phase phase) => phase.Enter(() => { _flames = 0; Sound("hask_breath"); }).Each(Breathe).Until(() => Seconds > SprayTime);

    /// <summary>He judges both sides, if somebody else stands there.</summary>
    private bool HasOthersBehind => Fight.Now.Players.Exists(hero => hero.Hp > 0 && hero != Target && IsBehind(hero));

    /// <summary>The flame comes down from above until it lies on the floor.</summary>
    private void Breathe()
    {
        int every = Math.Max(50, EnemyWeapons[Flame].BulletData!.n_FIRE_SPEED);
        if (Seconds * 1000 < _flames * every) return;
        _flames++;
        float angle = float.Lerp(Highest, Lowest, Math.Min(1, Seconds / SprayTime * 1.2f));
        Fire(Flame, NowPos + Door with { X = Side * Door.X }, new(Side * SteadyMath.Cos(angle), SteadyMath.Sin(angle), 0));
    }

    /// <summary>The chimney turns after whoever is nearest now, a little too slowly. Angles are measured from straight up.</summary>
    private void Follow()
    {
        if (NearestOfAll is not { } prey) return;
        Vector3 way = Middle(prey) - At(Chimney);
        _aim = float.Lerp(_aim, SteadyMath.Atan2(way.X, way.Y), Turn);
    }

    /// <summary>The hood of his chimney shows where he shoots.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (InGame) Points(Shots, _hood, new(SteadyMath.Sin(_aim), SteadyMath.Cos(_aim), 0));
    }

    private void Shoot()
    {
        Sound("hask_shot");
        Fire(Coal, At(Chimney), new(SteadyMath.Sin(_aim), SteadyMath.Cos(_aim), 0));
    }

    /// <summary>A spark goes up for each. They are announced, rise, burn whoever is there, and go out, one a moment after the other.</summary>
    private void Light()
    {
        if (_marked < Lights && Seconds >= _marked * Pace)
        {
            Vector3 foot = Foot(_marked++);
            Sound("hask_shot");
            Fire(Spark, At(Chimney), Vector3.UnitY);
            Warn(foot with { Y = foot.Y + Sky }, foot, Warning);
        }
        if (_risen < Lights && Seconds >= Warning - Rises + _risen * Pace)
        {
            Effect("fxuse_hask_column", Foot(_risen++));
            Sound("hask_column");
        }
        if (_lit < Lights && Seconds >= Warning + _lit * Pace)
        {
            CollideBullet column = _columns[_lit];
            column.Transform.Position = Foot(_lit++);
            Arm(column, Column);
        }
        if (_out < _lit && Seconds >= Warning + Burning + _out * Pace) _columns[_out++].BackToPool();
    }

    /// <summary>Half of them before him, the others behind him.</summary>
    private Vector3 Foot(int column) => new(NowPos.X + (column < Lights / 2 ? Side : -Side) * (FirstColumn + column % (Lights / 2) * Apart), Room.Min.Y, 0);

    /// <summary>The left one and the right one.</summary>
    protected OvenGlove?[] Gloves { get; } = new OvenGlove?[2];

    protected void Extinguish()
    {
        foreach (CollideBullet column in _columns) column.BackToPool();
    }

    private void PutOut()
    {
        Extinguish();
        DestroyAllSpawnedMob();
        ShowHands(true);
    }
}
