using static Varno.Content.Bosses.CastOfGessa.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Gessa who waits to be shaken. She sends two hoops along the walls, with snow or thunder, and while they are at it she follows with dashes after thunder,
/// with four batons after snow. In between she is gone.
/// </summary>
public sealed class CastOfGessa : ClayCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Die = 6 }

    private const int Dash = 1, Baton = 2, Hoop = 3, Batons = 4, Dashes = 3, Speed = 12_000, Thunder = 50;
    private const float Hovers = 0.7f, Twirls = 1, LineTime = 0.9f, FromWall = 2, High = 2, Waist = 0.9f, Low = 0.5f, ThrowEvery = 0.8f, DropEvery = 0.5f, FliesOff = 2.2f, Top = 9, Foot = 0.7f;

    [Part("Hoop")] private readonly Transform _hoop = null!;

    private MainStatus _next;
    private Vector3 _goal;
    private int _left;

    protected override void OnSpawned()
    {
        (_next, Motion.IgnoreGravity) = (Skill2, true);
        base.OnSpawned();
    }

    /// <summary>She wears her hoop until it is under way.</summary>
    public override void LogicUpdate()
    {
        base.LogicUpdate();
        _hoop.SceneObject.IsOn = !Fight.Now.Foes.Exists(static entry => entry.mEnemy is GessaHoop { InGame: true, Hp: > 0 });
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // She floats there, spins her staff for a second, and is gone.
        EntersBy(Debut, "twirl", Hovers).Enter(() => Effect("fxuse_gessa_twirl", AimPosition)).Times(3, 0.3f, () => Sound("cast_cut"), 0.1f).For(Twirls).Then(2);
        On(Debut, 3).Then(StartFight);
        Rests(Idle).Enter(() => { IsFlying = true; Stop(); FadeAway(); Sound("cast_gone"); });

        Visits(Skill2, "skill_04", () => Spot(Room.Center.X, Waist)).Enter(SendHoops);

        // First aim, then fly, three times. Beside whoever got away she harms nobody.
        Visits(Skill0, "run", () => Spot(Inside(Room.FarEnd(Quarry.X), FromWall), High)).Enter(() => (_left, _next) = (Dashes, Skill2)).For(0).Then(4);
        On(Skill0, 4, "skill_02_start").Enter(AimDash).For(LineTime).Then(5);
        On(Skill0, 5, "run_loop").Trails("clay").Enter(() => { Body(Dash); MoveTo(_goal, Speed); Sound("cast_slide"); }).Until(Arrived).Then(() => { Harmless(); Go(Skill0, --_left > 0 ? 4 : 3); });

        Visits(Skill1, "skill_03", () => Spot(Room.Center.X, Low)).Enter(() => _next = Skill2).Repeats(Batons, ThrowEvery, _ => Send(NowPos + Heart)?.Throw(NowPos + Heart)).Then(4);
        On(Skill1, 4, "skill_02_start").Enter(() => Load(NowPos + Heart)).For(FliesOff).Then(5);
        On(Skill1, 5, "skill_02_loop").Repeats(Batons, DropEvery, _ => DropBaton()).Then(3);

        Dies(Die).At(0.4f, Explode);
    }

    /// <summary>Hoops first, and then what goes with them. All copies know it, whoever leads by then.</summary>
    protected override Enum NextMove() => _next;

    private Phase Visits(MainStatus visit, string clip, Func<Vector3> place) => Visits(visit, clip, place, () => { Effect("fxuse_cast_gone", NowPos); Sound("cast_glaze"); });

    private Vector3 Spot(float x, float height) => new(x, Room.Min.Y + height, 0);

    private void SendHoops()
    {
        bool isIce = Dice.Range(0, 100) >= Thunder;
        _next = isIce ? Skill1 : Skill0;
        Look?.UpdateTex(isIce ? -1 : 0);
        Sound(isIce ? "cast_snow" : "cast_thunder");
        for (int side = -1; side < 2; side += 2)
            (Summon(Hoop, NowPos + Heart) as GessaHoop)?.Begins(Room, side, side < 0 ? 0 : isIce ? 2 : 1, isIce);
    }

    private GessaBaton? Send(Vector3 from)
    {
        Sound("cast_hop");
        return Summon(Baton, from) as GessaBaton;
    }

    private void DropBaton()
    {
        float x = Inside(Quarry.X);
        Send(Spot(x, MathF.Min(Top, Room.Max.Y - Room.Min.Y - Foot)))?.Drop(Spot(x, Foot));
    }

    private void AimDash()
    {
        Stop();
        UpdateDirection();
        _goal = Quarry with { Y = MathF.Max(Quarry.Y, Room.Min.Y + Low / 2) };
        Warn(NowPos + Heart, _goal + Heart, LineTime);
    }
}
