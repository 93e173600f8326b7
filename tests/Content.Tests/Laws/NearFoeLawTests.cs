using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>The middle of a small foe is no shelter from what it really throws. Whoever is out of its reach sees it wait for him.</summary>
public class NearFoeLawTests : DuelFixture
{
    private const int HalfAMinute = 30 * Second, Stares = 6 * Second;

    /// <summary>These push, carry, shut, mend or reflect, wait for an order, ring for whoever lands on them, or are out for a walk; and one sits on a cushion.</summary>
    private static readonly string[] Harmless = ["Drawer Ox", "Pell's Pan", "Shutter Porter", "Mortar Mole", "Mirror Page", "Fuse Eel", "Hook Owl", "Timer Toad", "Mole Brother", "Neighbour", "Idle Carter", "Vitt's Hot Cup", "Stipp's Cushion"];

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
        EnemyControllerBase foe = Meet(row, new(1, Away: away));
        int health = Prey.Hp;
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
                EnemyControllerBase foe = Meet(row, new(1, Away: away + 2));
                Prey.Controller.SetLogicPosition(new(new Vector3(0, 3, 0)));
                var referee = new Referee(Prey);
                Watch(foe, new(1), Stares, before: referee.Look);
                faults.AddRange(referee.Faults.Values);
            }
        Faults.None(faults);
    }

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
