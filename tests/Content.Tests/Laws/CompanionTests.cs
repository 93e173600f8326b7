using Varno.Battle;
using Varno.Content.Heroes;

namespace Varno.Content.Tests;

/// <summary>Companions keep the laws, too, while their hero walks and jumps.</summary>
public class CompanionTests : DuelFixture
{
    private const int Stays = 6, Longest = 8 * Second, Late = 5, Step = 250, Gone = 4;
    private static readonly Vector2[] Bags = [new(4, 1), new(-5, 2.5f)];

    /// <summary>Where a companion was in each tick, as if nothing were mirrored; where its hero was, and to which side he looked; how often it has hit.</summary>
    private sealed record Life(List<VInt3> Way, List<(VInt3 At, CharacterDirection Side)> Hero, int Hits);

    [Fact]
    public void A_companion_does_the_same_to_both_sides()
    {
        List<string> faults = [];
        foreach (PET_TABLE row in Companions())
        {
            Life right = Lives(row, 1), left = Lives(row, -1);
            if (Difference(right, left) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault} to the left");
            else if (right.Hits != left.Hits) faults.Add($"{row.n_ID} {row.s_NAME} hits {right.Hits} times to the right and {left.Hits} times to the left");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Other_players_see_it_at_the_same_place_until_it_goes()
    {
        List<string> faults = [];
        foreach (PET_TABLE row in Companions())
        {
            Life own = Lives(row, 1), other = Lives(row, 1, own);
            if (Difference(own, other) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault} for others");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Whoever_comes_back_finds_it_where_it_is()
    {
        const int lived = 12, later = 10;
        List<string> faults = [];
        foreach (PET_TABLE row in Companions())
        {
            PetControllerBase pet = Call(row, new(1), Stays);
            Ticks(lived);
            if (!pet.SceneObject.IsOn) continue;
            var state = new StateText();
            pet.Pass(state);
            Ticks(later);
            Vector3 there = pet.Place;
            // Its hero was elsewhere when this player had gone.
            pet = Call(row, new(1, Hero: -8), Stays);
            pet.Pass(new StateText(state.ToString()));
            Stand(new(1));
            Ticks(later);
            if (Vector3.Distance(pet.Place, there) * 1000 > Step) faults.Add($"{row.n_ID} {row.s_NAME} is at {pet.Place}, and should be at {there}");
        }
        Faults.None(faults);
    }

    [Fact]
    public void What_moves_below_it_takes_it_along_and_what_falls_lets_drop_whatever_stands()
    {
        var way = new Vector3(0.3f, 0.2f, 0);
        List<string> faults = [], standing = [];
        foreach (PET_TABLE row in Companions())
        {
            PetControllerBase pet = Call(row, new(1), Stays);
            Vector3 before = pet.Place;
            bool stands = pet is ThrowingPet or TrapPet, stays = stands || pet is MinePet or RisingPet and not FollowingPet;
            SceneObject deck = Block(before.X, Prey.Transform.Position.Y - 1, 4, 2);
            deck.Transform.Position += way;
            new Riders(deck).Carry(way, null);
            if (stands) standing.Add(row.s_MODEL);
            if (Vector3.Distance(pet.Place, stays ? before + way : before) > 0.01f) faults.Add($"{row.n_ID} {row.s_NAME} went from {before} to {pet.Place}");
            deck.IsOn = false;
            if (!stands) continue;
            Ticks(Late);
            if (pet.Place.Y > before.Y + 0.01f) faults.Add($"{row.n_ID} {row.s_NAME} hangs in the air at {pet.Place}");
        }
        Faults.None(faults);
        Assert.NotEmpty(standing);
    }

    [Fact]
    public void A_pause_changes_nothing_in_its_life()
    {
        List<string> faults = [];
        foreach (PET_TABLE row in Companions())
        {
            Life quiet = Lives(row, 1), paused = Lives(row, 1, pause: true);
            if (!quiet.Way.SequenceEqual(paused.Way) || quiet.Hits != paused.Hits) faults.Add($"{row.n_ID} {row.s_NAME} {Difference(quiet, paused)} with a pause, and hits {quiet.Hits} and {paused.Hits} times");
        }
        Faults.None(faults);
    }

    [Fact]
    public void It_waits_until_a_talk_is_over()
    {
        const int talk = 4 * Stays * Second;
        List<string> faults = [];
        foreach (PET_TABLE row in Companions())
        {
            PetControllerBase pet = Call(row, new(1), Stays);
            Ticks(Second / 2);
            if (!pet.SceneObject.IsOn) continue;
            Vector3 place = pet.Place;
            StageSyncManager.Instance.bPauseAllPlayerInput = true;
            Ticks(talk);
            if (!pet.SceneObject.IsOn || Vector3.Distance(pet.Place, place) * 1000 > Step) faults.Add($"{row.n_ID} {row.s_NAME} doesn't wait");
            StageSyncManager.Instance.bPauseAllPlayerInput = false;
            Ticks(talk);
            if (pet.SceneObject.IsOn && Array.TrueForAll(Scenes.FindAll<PetControllerBase>(), other => other.Row?.n_ID != row.n_ID || !other.SceneObject.IsOn)) faults.Add($"{row.n_ID} {row.s_NAME} stays for ever");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Whoever_goes_along_with_a_hero_does_so_also_where_a_script_leads_him()
    {
        List<string> faults = [];
        int followers = 0;
        foreach (PET_TABLE row in Companions())
        {
            bool follows = GoesAlong(row, isHeld: false);
            if (follows) followers++;
            if (GoesAlong(row, isHeld: true) != follows) faults.Add($"{row.n_ID} {row.s_NAME} {(follows ? "stays behind" : "leaves its place")}");
        }
        Assert.NotEqual(0, followers);
        Faults.None(faults);
    }

    private bool GoesAlong(PET_TABLE row, bool isHeld)
    {
        const float far = 4;
        PetControllerBase pet = Call(row, new(1), Stays);
        Ticks(Second / 2);
        float before = pet.Place.X;
        StageSyncManager.Instance.bPauseAllPlayerInput = isHeld;
        Stand(new(1, Hero: far));
        Ticks(Second / 2);
        StageSyncManager.Instance.bPauseAllPlayerInput = false;
        return pet.SceneObject.IsOn && pet.Place.X - before > far / 2;
    }

    [Fact]
    public void A_mine_finds_whoever_comes_near_also_where_its_player_sees_nobody()
    {
        const float near = 2.5f;
        List<string> faults = [];
        foreach (PET_TABLE row in Companions().Where(row => Templates.Find(row.s_MODEL)!.Get<PetControllerBase>() is Heroes.MinePet))
        {
            PetControllerBase mine = Call(row, new(1), Stays);
            Sandbag bag = Sandbag.Hang(new(mine.Place.X + near, 1, 0));
            Ticks((Stays - 1) * Second);
            if (bag.Lost.Count == 0) faults.Add($"{row.n_ID} {row.s_NAME} hangs there");
        }
        Faults.None(faults);
    }

    /// <summary>A friend may see somebody step into it who went by.</summary>
    [Fact]
    public void A_trap_lies_there_for_all_until_it_has_gone_off_for_its_player()
    {
        List<string> faults = [];
        foreach (PET_TABLE row in Companions().Where(row => Templates.Find(row.s_MODEL)!.Get<PetControllerBase>() is Heroes.TrapPet))
            foreach (bool isOwn in (bool[])[true, false])
            {
                PetControllerBase trap = Call(row, new(1), Stays);
                Prey.IsLocalPlayer = isOwn;
                Sandbag.Hang(trap.Place with { Y = 0.5f });
                Ticks(Second);
                if (trap.SceneObject.IsOn == isOwn) faults.Add($"{row.n_ID} {row.s_NAME} {(isOwn ? "doesn't go off" : "has gone off for a friend alone")}");
            }
        Faults.None(faults);
    }

    [Fact]
    public void A_trap_that_is_laid_in_a_jump_drops_to_the_street()
    {
        const float jump = 2.5f, close = 0.05f;
        List<string> faults = [];
        foreach (PET_TABLE row in Companions().Where(row => Templates.Find(row.s_MODEL)!.Get<PetControllerBase>() is Heroes.TrapPet))
        {
            PetControllerBase low = Call(row, new(1), Stays), high = PetControllerBase.Call(Prey, row, new() { weaponStatus = new() }, Stays, 2, low.Place + jump * Vector3.UnitY)!;
            Ticks(Second);
            if (MathF.Abs(high.Place.Y - low.Place.Y) > close) faults.Add($"{row.n_ID} {row.s_NAME} hangs {high.Place.Y - low.Place.Y} above the street");
        }
        Faults.None(faults);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_seed_points_at_whoever_is_above_it(int side)
    {
        const int seed = 550;
        PetControllerBase mine = Call(Companions().First(row => row.n_ID == seed), new(1), Stays);
        Sandbag.Hang(mine.Place + new Vector3(2.5f * side, 2.5f, 0));
        Ticks(Second);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, mine.ModelTransform!.Rotation);
        Assert.True(ahead.X * side > 0.3f && ahead.Y > 0.3f, $"it points to {ahead}");
    }

    [Fact]
    public void Those_that_shoot_look_round_first_and_are_still_seen_after_their_last_shot()
    {
        const int longest = 20 * Second;
        List<string> faults = [];
        foreach (PET_TABLE row in Companions().Where(row => Templates.Find(row.s_MODEL)!.Get<PetControllerBase>() is Heroes.ThrowingPet or Heroes.RisingPet and not Heroes.ChoosingPet))
        {
            PetControllerBase pet = Call(row, new(1), longest);
            int pause = VarnoTableHelper.Instance.GetPetAllSkillData(row)[0].n_FIRE_SPEED * Second / 1000;
            // They leave alone whom their player doesn't see.
            VarnoSceneManager.Instance.MainCamera ??= new SceneObject("eyes").Add<Camera>();
            VarnoSceneManager.Instance.MainCamera.Transform.Position = new(0, 1, -10);
            Sandbag bag = Sandbag.Hang(new(3, 1, 0));
            (int first, int last, int tick, int hits) = (0, 0, 0, 0);
            for (; pet.SceneObject.IsOn && tick < longest; Ticks(1), tick++)
            {
                if (bag.Lost.Count == hits) continue;
                hits = bag.Lost.Count;
                (first, last) = (first == 0 ? tick : first, tick);
            }
            if (first < pause) faults.Add($"{row.n_ID} {row.s_NAME} hits somebody after {first} ticks, sooner than {pause}");
            if (tick == longest || tick - last < pause / 2) faults.Add($"{row.n_ID} {row.s_NAME} goes {tick - last} ticks after its last shot");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Those_that_shoot_stay_with_one_foe_though_another_comes_nearer()
    {
        const int longest = 20 * Second;
        List<string> faults = [];
        int asked = 0;
        foreach (PET_TABLE row in Companions().Where(row => Templates.Find(row.s_MODEL)!.Get<PetControllerBase>() is Heroes.RisingPet and not (Heroes.AimingPet or Heroes.ChoosingPet)))
        {
            // What seeks finds its target itself.
            if (Array.Exists(VarnoTableHelper.Instance.GetPetAllSkillData(row), static skill => skill.n_TRACKING > 0)) continue;
            asked++;
            Call(row, new(1), longest);
            VarnoSceneManager.Instance.MainCamera ??= new SceneObject("eyes").Add<Camera>();
            VarnoSceneManager.Instance.MainCamera.Transform.Position = new(0, 1, -10);
            // Nobody gets at the one whom the player has chosen.
            Prey.PlayerAutoAimSystem!.SetTarget(Sandbag.Hang(new(0, -1.2f, 0)), isPriority: true);
            Assert.NotNull(Prey.PlayerAutoAimSystem.Chosen);
            Sandbag first = Sandbag.Hang(new(4, 1, 0));
            for (int tick = 0; first.Lost.Count == 0 && tick < longest / 2; tick++) Ticks(1);
            int hits = first.Lost.Count;
            Sandbag nearer = Sandbag.Hang(new(-3, 1, 0));
            Ticks(3 * Second);
            if (hits == 0 || nearer.Lost.Count > 0 && first.Lost.Count == hits) faults.Add($"{row.n_ID} {row.s_NAME} hits the first one {first.Lost.Count} times and the nearer one {nearer.Lost.Count} times");
        }
        Assert.NotEqual(0, asked);
        Faults.None(faults);
    }

    private void Put((VInt3 At, CharacterDirection Side) hero)
    {
        Prey.Controller.SetLogicPosition(hero.At);
        Prey.direction = hero.Side;
    }

    private static string? Difference(Life one, Life other)
    {
        for (int tick = 0; tick < Math.Min(one.Way.Count, other.Way.Count); tick++)
            if ((one.Way[tick] - other.Way[tick]).vec3.Length() * 1000 > Step) return $"is at {one.Way[tick]} and at {other.Way[tick]} after {tick / (float)Second:0.0} s";
        return Math.Abs(one.Way.Count - other.Way.Count) > Late + 1 ? $"stays {one.Way.Count} ticks and {other.Way.Count}" : null;
    }

    /// <param name="told">Another player's game sees it: there it doesn't decide, its hero is where he has been, and the news of its end is late.</param>
    private Life Lives(PET_TABLE row, int side, Life? told = null, bool pause = false)
    {
        const int after = 30, lasts = 500;
        PetControllerBase pet = Call(row, new(side), Stays);
        Sandbag[] bags = [.. Bags.Select(at => Sandbag.Hang(new(side * at.X, at.Y, 0)))];
        Prey.IsLocalPlayer = told is null;
        Action? stops = pause ? Pause(GameLogicUpdateManager.GameFrame + after, lasts) : null;
        List<VInt3> way = [];
        List<(VInt3, CharacterDirection)> hero = [];
        while (pet.SceneObject.IsOn && way.Count < Longest)
        {
            for (int end = GameLogicUpdateManager.GameFrame + 1; GameLogicUpdateManager.GameFrame < end; Frames())
            {
                stops?.Invoke();
                if (told is null) WalkOn(GameLogicUpdateManager.GameFrame % Round, side);
                else if (way.Count < told.Hero.Count) Put(told.Hero[way.Count]);
            }
            VInt3 at = new(pet.Place);
            way.Add(at with { x = side * at.x });
            hero.Add((Prey.Controller.LogicPosition, Prey.direction));
            if (way.Count == told?.Way.Count + Late) pet.UpdateStatus(Gone, "", null);
        }
        return new(way, hero, bags.Sum(bag => bag.Lost.Count));
    }
}
