using static Varno.Content.Bosses.Lupp.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Has found something about you. She burns a line across the room, comes for a look, comes for a very close look, and points others to what she has seen.</summary>
public sealed class Lupp : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill2, Skill3, Skill1, Die }

    private const int Touch = 0, Beam = 1, Ram = 2, Spark = 3, FirstHelper = 4, Rises = 9000, Sinks = 2500, Looks = 3, Between = 2, Crowd = 12;
    private const float Hover = 1.6f, High = 2.8f, Safe = 5, BeamTop = 3.9f, LineTime = 0.9f, Gone = 0.9f, Reach = 1.8f, HoldTime = 5, Beyond = 2, Aside = 7;
    /// <summary>Thousandths of a unit a second.</summary>
    private const int MoveSpd = 6000, RamSpeed = 12_000;
    private static readonly Vector3 Glass = new(0, 2.2f, 0), Low = new(0, 0.8f, 0);
    /// <summary>Who comes to look, one group after the other.</summary>
    private static readonly int[][] Groups = [[0, 0], [0, 1], [1, 3], [0, 2, 3], [1, 2, 2]];
    /// <summary>Where to, in units from whoever it is about and above the floor: he sees them come.</summary>
    private static readonly Vector2[] Places = [new(-6, 3), new(-2.5f, 3.6f), new(2.5f, 3.6f), new(6, 3)];

    [Part("BeamCollide")] private readonly CollideBullet _beam = null!;
    [Part("Light")] private readonly ParticleSystem _light = null!;
    [Part("model")] private readonly CatchPlayerTool _lens = null!;

    private int _untilCall, _looks, _group;
    private Vector3 _goal;

    public Lupp() => BodySlot = Touch;

    /// <summary>One of her forms doesn't burst: she has seen enough, and lies down.</summary>
    private bool JustSinks => AiState == AI_STATE.mob_001;
    protected override int Pause => 800;

    protected override void OnSpawned()
    {
        (_untilCall, _group) = (0, 0);
        base.OnSpawned();
        IsFlying = true;
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "lupp_look", Hover);
        Readies("lupp_ready");
        Rests(Idle).Enter(() => { Stop(); Watch(); });

        // The beam leaves room behind where it began, and before where it ends.
        On(Skill0, "idle_loop").Enter(() => MoveTo(new(Inside(NowPos.X < Room.Center.X ? Room.Min.X : Room.Max.X, Safe), Room.Min.Y + High, 0), Rises)).Until(Arrived).Then(1);
        On(Skill0, 1, "skill_03_start").Enter(() => { FaceMiddle(); Warn(NowPos + Glass, NowPos with { Y = Room.Min.Y }, LineTime); }).For(LineTime).Then(2);
        On(Skill0, 2, "skill_03_loop").Strikes(Beam, _beam).With(_light).Hums("lupp_beam_lp").Enter(() => MoveTo(NowPos with { X = Inside(Side < 0 ? Room.Min.X : Room.Max.X, Safe) }, MoveSpd)).Until(Arrived).Then(3);
        Returns(Skill0, 3);

        On(Skill2, "skill_01_start").Enter(AimRam).PointsAlong(() => _goal - NowPos).For(LineTime).Then(1);
        On(Skill2, 1, "skill_01_loop").LeansAlong().Enter(() => { Body(Ram); MoveTo(_goal, RamSpeed); Sound("lupp_ram"); }).Until(Arrived).Then(2);
        On(Skill2, 2, "skill_01_end").Enter(() => Body(Touch)).Then(3);
        Returns(Skill2, 3);

        On(Skill3).Enter(() => _looks = Looks).Then(1);
        On(Skill3, 1, "idle_loop").Enter(() => { Stop(); FadeAway(); Sound("lupp_gone"); }).For(Gone).Then(2);
        On(Skill3, 2, "skill_02_start").Enter(() => { _goal = Quarry; ShowUp(_goal); UpdateDirection(); Sound("lupp_look"); }).For(LineTime).Then(3);
        On(Skill3, 3, "skill_02_loop").Each(() => Catches(_lens, Reach)).Then(() => Go(Skill3, _lens.IsCatching ? 4 : --_looks > 0 ? 1 : 5));
        On(Skill3, 4, "hold_loop").Hums("lupp_hold_lp").For(HoldTime).Then(5);
        On(Skill3, 5, "skill_02_end").Enter(() => { _lens.ReleaseTarget(); Body(Touch); }).Then(6);
        Returns(Skill3, 6);

        Move(Skill1, "skill_04").At(0.3f, Point);
        Dies(Die).Enter(() => { if (JustSinks) Go(Die, 1); }).At(0.4f, Explode);
        On(Die, 1, "hurt_loop").Enter(() => MoveTo(NowPos with { Y = Room.Min.Y }, Sinks)).Until(Arrived).Then(2);
        On(Die, 2, "tips_over").Enter(Stop).At(0.55f, Land).At(0.9f, LieDown);
    }

    private void Returns(MainStatus move, int phase) => On(move, phase, "idle_loop").Enter(() => MoveTo(new(Inside(NowPos.X, 2), Room.Min.Y + Hover, 0), Rises)).Until(Arrived).Then(Idle);

    /// <summary>She calls somebody, unless there is a crowd, and then does two things herself.</summary>
    protected override Enum NextMove()
    {
        // She would burn a line below whoever is up there.
        MainStatus first = Quarry.Y > Room.Min.Y + BeamTop ? Skill2 : Skill0;
        if (_untilCall-- > 0) return AnyFrom(first, Skill1);
        bool isCrowded = Fight.Now.Foes.Count > Crowd;
        _untilCall = isCrowded ? Between - 1 : Between;
        return isCrowded ? AnyFrom(first, Skill1) : Skill1;
    }

    private void AimRam()
    {
        Stop();
        UpdateDirection();
        Vector3 way = (Quarry - NowPos) with { Z = 0 };
        _goal = Quarry + (way.LengthSquared() > 0 ? Vector3.Normalize(way) * Beyond : default);
        _goal = new(Inside(_goal.X), MathF.Max(Room.Min.Y, _goal.Y), 0);
        Warn(NowPos + Low, _goal + Low, LineTime);
        Sound("lupp_aim");
    }

    /// <summary>Where a spark ends, at its place or at whom it meets on its way, somebody comes to see what there is.</summary>
    private void Point()
    {
        Sound("lupp_point");
        List<Vector2> places = [.. Places];
        float middle = Inside(Quarry.X, Aside);
        foreach (int helper in Groups[_group++ % Groups.Length])
        {
            Vector2 place = places[Dice.Range(0, places.Count)];
            places.Remove(place);
            Vector3 from = NowPos + Glass, to = new(middle + place.X, Room.Min.Y + place.Y, 0);
            if (Fire(Spark, from, to - from) is not BasicBullet spark) continue;
            spark.FreeDISTANCE = Vector3.Distance(from, to);
            spark.BackCallback = _ =>
            {
                Vector3 end = spark.Transform.Position with { Z = 0 };
                if (InGame && Hp > 0) SummonForAll(FirstHelper + helper, end, end.X < Room.Center.X ? 1 : -1);
            };
        }
    }
}
