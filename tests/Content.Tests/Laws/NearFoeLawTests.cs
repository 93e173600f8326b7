using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>The middle of a small foe is no shelter from what it really throws. Whoever is out of its reach sees it wait for him.</summary>
public class NearFoeLawTests : DuelFixture
{
    private const int HalfAMinute = 30 * Second, Stares = 6 * Second, Often = 3, TakesShape = 13;

    /// <summary>These push, carry, shut, mend or reflect, wait for an order, ring for whoever lands on them, or are out for a walk, or have gone cold; and one sits on a cushion.</summary>
    private static readonly string[] Harmless = ["Drawer Ox", "Pell's Pan", "Shutter Porter", "Mortar Mole", "Mirror Page", "Fuse Eel", "Hook Owl", "Timer Toad", "Mole Brother", "Neighbour", "Idle Carter", "Cold Whale", "Cold Samovar", "Vitt's Hot Cup", "Stipp's Cushion"];

    [Fact]
    public void Each_foe_hurts_whoever_stands_in_it()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false))
        {
            if (Harmless.Contains(row.s_NAME)) continue;
            float[] safe = [.. new[] { 0, 0.15f, 0.3f, 0.5f }.Where(away => !Hurts(row, away))];
            if (safe.Length > 0) faults.Add($"{row.n_ID} {row.s_NAME} hurts nobody who stands {string.Join(", ", safe)} from its middle");
        }
        Faults.None(faults);
    }

    private bool Hurts(MOB_TABLE row, float away)
    {
        Begin();
        Place place = new(1, Away: away);
        EnemyControllerBase foe = Meet(row, place);
        // As soon as one can tell what it is; some have run on by then.
        Ticks(TakesShape);
        // What flies down has burst.
        if (!foe.InGame) return true;
        Put(foe, place, 0.5f);
        int health = Prey.MaxHp;
        Watch(foe, new(1), HalfAMinute, over: () => Prey.Hp < health);
        return Prey.Hp < health;
    }

    [Fact]
    public void Nobody_flutters_below_a_ledge_or_before_a_step()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false).Where(row => row.n_TYPE == 0))
            foreach (float away in (float[])[0, 3])
            {
                Begin();
                Block(0, 1.5f, 3, 3);
                EnemyControllerBase foe = Meet(row, new(1, Away: away + 2.5f));
                Prey.Controller.SetLogicPosition(new(new Vector3(0, 3, 0)));
                var referee = new Referee(Prey);
                Watch(foe, new(1), Stares, before: referee.Look);
                faults.AddRange(referee.Faults.Values);
            }
        Faults.None(faults);
    }

    /// <summary>Where somebody stands still, far away or on another height than the foe. Each pair is the floor of the hero and of the foe.</summary>
    private static readonly (float Away, float Hero, float Foe)[] Stands = [(8.5f, 0, 0), (2, 2.5f, 0), (3, 0, 2.5f), (5, 4, 0)];

    private const string Opens = "only while it shoots can it be hit", Seasons = "it always shoots the same way, whoever is there";

    /// <summary>By its name: why it does something that hurts nobody.</summary>
    private static readonly Dictionary<string, string> InVain = new()
    {
        ["Keyhole Spy"] = "its light shuts a way", ["Pepper Mole"] = "it spins so that nobody comes near", ["Doorstop Dog"] = "it runs on to the next wall", ["Pan Frog"] = "it slides on after each leap",
        ["Lid Crab"] = Opens, ["Pan Lid Crab"] = Opens, ["Queueing Lid Crab"] = Opens, ["Brick Mole"] = Opens, ["Roof Mole"] = Opens,
        ["Teapot Whale"] = Seasons, ["Tap Clerk"] = Seasons, ["Pepper Wasp"] = Seasons, ["Travelling Wasp"] = Seasons, ["Sconce Toad"] = Seasons,
        ["Kettle Bat"] = "it comes from above, and not from the floor", ["Old Kettle Bat"] = "so does this one",
    };

    [Fact]
    public void Nobody_attacks_whom_it_can_t_hit()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false).Where(row => row.n_TYPE == 0 && !Harmless.Contains(row.s_NAME) && !InVain.ContainsKey(row.s_NAME)))
            foreach ((float away, float hero, float floor) in Stands)
            {
                Begin();
                if (hero > 0) Block(0, hero - 0.25f, 3, 0.5f, "SemiBlock");
                if (floor > 0) Block(away, floor - 0.25f, 3, 0.5f, "SemiBlock");
                EnemyControllerBase foe = Meet(row, new(1, Away: away));
                foe.SetPositionAndRotation(new(away, floor, 0), true);
                Prey.Controller.SetLogicPosition(new(new Vector3(0, hero, 0)));
                (int health, int attacks, int last) = (Prey.Hp, 0, 0);
                HashSet<object> seen = [];
                Watch(foe, new(1), HalfAMinute / 2, over: () =>
                {
                    HashSet<object> now = [.. Blows(foe)];
                    // What comes within a second belongs together.
                    if (!now.IsSubsetOf(seen) && GameLogicUpdateManager.GameFrame > last + Second) (attacks, last) = (attacks + 1, GameLogicUpdateManager.GameFrame);
                    seen = now;
                    return Prey.Hp < health;
                });
                if (Prey.Hp == health && attacks >= Often) faults.Add($"{row.n_ID} {row.s_NAME} attacks {attacks} times in vain, {away} away, from {floor} at {hero}");
            }
        Faults.None(faults);
    }

    /// <summary>What flies now, and the boxes with which it strikes; its touch alone is no attack.</summary>
    private static IEnumerable<object> Blows(EnemyControllerBase foe) =>
        [.. Scenes.FindAll<BasicBullet>().Where(static shot => !shot.bIsEnd), .. foe.SceneObject.GetAllBelow<CollideBullet>().Where(box => box.IsActivate && box.GetBulletData != foe.EnemyWeapons[0].BulletData)];

    /// <summary>Both stand as far away, and breathe.</summary>
    [Fact]
    public void Nobody_flutters_between_two_heroes()
    {
        const float aside = 4, breath = 0.2f;
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false).Where(row => row.n_TYPE == 0))
        {
            Begin();
            Hero friend = Arrive();
            friend.AllowAutoAim = true;
            (friend.Hp, friend.MaxHp) = (Prey.Hp, Prey.MaxHp);
            if (!Fight.Now.Players.Contains(friend)) Fight.Now.Players.Add(friend);
            EnemyControllerBase foe = Meet(row, new(1, Away: 0));
            var referee = new Referee(Prey);
            Watch(foe, new(1), Stares, before: () =>
            {
                float middle = foe.Controller.LogicPosition.vec3.X;
                Prey.Controller.SetLogicPosition(new(new Vector3(middle - aside, 0, 0)));
                friend.Controller.SetLogicPosition(new(new Vector3(middle + aside + (GameLogicUpdateManager.GameFrame % 2 == 0 ? breath : -breath), 0, 0)));
                referee.Look();
            });
            faults.AddRange(referee.Faults.Values);
        }
        Faults.None(faults);
    }
}
