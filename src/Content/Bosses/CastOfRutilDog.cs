using Varno.Content.Mobs;
using static Varno.Content.Bosses.CastOfRutilDog.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A clay copy of Rutil who has called his dog. His colour tells for a second what he does next; what the dog does, nobody knows.</summary>
public sealed class CastOfRutilDog : ClayCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die }

    private const int Shot = 1, Rush = 2, Column = 3, Hung = 4, Dog = 5, Great = 6;
    private const int Shots = 4, Columns = 3, RushSpeed = 13_000;
    private const float ChangeColorTime = 1, Skill0ChargeTime = 1.5f, Past = 2, Apart = 2, Top = 9, InSight = 5.5f, Edge = 0.2f, Beside = 2, HungTime = 1.2f, FirstLight = 0.2f, SecondLight = 0.3f;

    /// <summary>Places in the room, in parts of its width and of the height that everybody sees.</summary>
    private static readonly Vector2[][] Patterns =
    [
        [new(0.25f, 0.75f), new(0.75f, 0.75f), new(0.25f, 0.25f), new(0.75f, 0.25f)],
        [new(0.2f, 0.5f), new(0.4f, 0.5f), new(0.6f, 0.5f), new(0.8f, 0.5f)],
        [new(0.25f, 0.95f), new(0.25f, 0.75f), new(0.5f, 0.25f), new(0.5f, 0.1f), new(0.75f, 0.95f), new(0.75f, 0.75f)],
    ];

    private readonly Deck<MainStatus> _moves = new(Skill0, Skill1, Skill2, Skill3, Skill4);
    private Vector2[] _pattern = Patterns[0];
    private DoorstopDog? _dog;
    private Vector3 _spot;
    private int _left;

    private bool HasDog => _dog is { InGame: true };

    protected override void OnSpawned()
    {
        _moves.Shuffle();
        _dog = null;
        Look?.UpdateTex(-1);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromLights(Debut, "cast_load");
        Rests(Idle);

        Tells(Skill0, 0);
        On(Skill0, 1, "skill_01_start").Enter(Aim).Then(3);
        On(Skill0, 3, "skill_01_loop").Repeats(Shots, 0.25f, _ => ShootAt(Shot)).Then(4);
        On(Skill0, 4, "skill_01_loop").Hums("cast_charge_lp").Enter(() => { UpdateDirection(); Aim(); }).For(Skill0ChargeTime).Then(5);
        On(Skill0, 5, "skill_01_loop").At(0, () => ShootAt(Great, "cast_great_shot")).Then(2);
        On(Skill0, 2, "skill_01_end").Then(Idle);

        Tells(Skill1, 2);
        On(Skill1, 1, "run_start").Enter(() => ShowRush(Past)).Then(3);
        Rushes(Skill1, 3, Rush, RushSpeed).Trails("clay").Enter(() => { Cut(); Sound("cast_slide"); }).Then(2);
        On(Skill1, 2, "run_end").Enter(Recover).Then(Idle);

        Tells(Skill2, 3);
        On(Skill2, 1, "skill_02_start").Enter(() => _left = Columns).Then(4);
        On(Skill2, 4).Enter(() => _spot = Quarry with { Y = Room.Min.Y }).Then(3);
        On(Skill2, 3, "knead_loop").Enter(MarkColumn).For(ChangeColorTime).Then(() => { DropColumn(); Go(Skill2, --_left > 0 ? 3 : 2); });
        On(Skill2, 2, "skill_02_end").Then(Idle);

        Tells(Skill3, 1);
        On(Skill3, 1, "skill_01_start").Enter(() => { _pattern = Patterns[Dice.Range(0, 5) / 2]; LoadGun(); }).Then(3);
        On(Skill3, 3, "skill_01_loop").Repeats(() => (_pattern.Length, 0.4f), number => HangUp(Hung, Spot(_pattern[number]), HungTime)).Then(2);
        On(Skill3, 2, "skill_01_end").Then(Idle);

        Tells(Skill4, 0);
        On(Skill4, 1, "skill_03_start").Then(3);
        On(Skill4, 3, "skill_03_loop").Enter(SpawnDog).Then(2);
        On(Skill4, 2, "skill_03_end").Then(Idle);

        // He goes as he has come, by two lights.
        GoesQuietly(Die).Enter(() => Look?.UpdateTex(-1));
        On(Die, 1, "hurt_loop").Enter(() => { Look?.Disappear(null, FirstLight); Effect("fxuse_light_step", NowPos); Sound("cast_gone"); }).For(FirstLight).Then(3);
        On(Die, 3, "gone").Enter(() => Effect("fxuse_light_door", NowPos)).For(SecondLight).Then(Depart);
    }

    /// <summary>Not while his colour tells what comes.</summary>
    protected override bool IsAiming => (Is(Skill0) || Is(Skill3)) && !CheckActStatus((int)Skill0, 0) && !CheckActStatus((int)Skill3, 0);

    private void Tells(MainStatus status, int color) => On(status, "idle_loop").Enter(() =>
    {
        UpdateDirection();
        Look?.UpdateTex(color - 1);
        Sound("cast_glaze");
    }).For(ChangeColorTime).Then(1);

    /// <summary>One dog is enough.</summary>
    protected override Enum NextMove()
    {
        MainStatus move;
        do move = _moves.Draw();
        while (move == Skill4 && HasDog);
        return move;
    }

    /// <summary>Over somebody, and then at both sides of where he stood.</summary>
    private Vector3 Place => new(Inside(_spot.X + (_left == Columns ? 0 : _left == 2 ? -Apart : Apart)), MathF.Min(Room.Min.Y + Top, Room.Max.Y - Edge), 0);

    private void MarkColumn()
    {
        Warn(Place, Place with { Y = Room.Min.Y }, ChangeColorTime);
        Sound("cast_load");
    }

    private void DropColumn() => Shoot(Column, Place, -Vector3.UnitY, "cast_great_shot");

    private Vector3 Spot(Vector2 part) => new(Room.Min.X + part.X * Room.Width, Room.Min.Y + part.Y * InSight, 0);

    /// <summary>It runs at his side, and turns when he stands before a wall.</summary>
    private void SpawnDog()
    {
        if (HasDog) return;
        if (WallWithin(Beside, Side)) UpdateDirection(-Side);
        Effect("fxuse_cast_ring", NowPos);
        Sound("cast_whistle");
        Summon(Dog, NowPos + Beside * Ahead);
    }

    protected override void Welcome(EnemyControllerBase mob)
    {
        if (mob is DoorstopDog dog) (_dog, dog.Master) = (dog, this);
    }
}
