using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Foes come out of pools. Whoever comes again remembers nothing.</summary>
[Trait("takes", "15 s")]
public class SecondLifeTests : DuelFixture
{
    private const int Fight = 25 * Second, Falls = 15 * Second, Gone = 2 * Second, Soonest = 10, Comes = 4;
    private const float FadesIn = 0.2f;
    /// <summary>Ticks after which the first life ends at the latest: with the first hit, or in the middle of something else.</summary>
    private static readonly int[] Lives = [3 * Second, 10 * Second];
    private static readonly Place Here = new(1, Walks: true);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_foe_out_of_the_pool_fights_as_a_new_one(bool wardens)
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens))
        {
            Begin();
            List<Moment> fresh = Live(row);
            (float shown, string can) = (_shown, _can);
            // In the longer one of its earlier lives it had another form, if there is one.
            MOB_TABLE other = Data.MOB_TABLE_DICT.Values.FirstOrDefault(other => other.s_MODEL == row.s_MODEL && other.s_AI != row.s_AI) ?? row;
            if (Lives.Select(ticks => Difference(fresh, Again(row, ticks, ticks == Lives[0] ? row : other) ?? fresh)).FirstOrDefault(fault => fault is not null) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault}, as a new one and as an old one");
            if (MathF.Abs(_shown - shown) > FadesIn) faults.Add($"{row.n_ID} {row.s_NAME} fades in only once");
            if (_can != can) faults.Add($"{row.n_ID} {row.s_NAME} is {_can} in a later life, and was {can}");
        }
        Faults.None(faults);
    }

    /// <summary>How much of it is still to be seen a moment after it has come.</summary>
    private float _shown;
    /// <summary>What heroes can do to it then.</summary>
    private string _can = "";

    private List<Moment> Live(MOB_TABLE row)
    {
        EnemyControllerBase foe = Meet(row, Here);
        int age = 0;
        return Watch(foe, Here, Fight, over: () =>
        {
            if (++age != Comes) return false;
            _shown = foe.SceneObject.GetAllBelow<CharacterMaterial>().FirstOrDefault()?.GetDissolveValue() ?? 0;
            _can = $"{(foe.AllowAutoAim ? "" : "not ")}aimed at and {(foe.IsInvincible ? "never " : "")}hurt";
            return false;
        });
    }

    /// <summary>None for those who stay where they have fallen.</summary>
    private List<Moment>? Again(MOB_TABLE row, int ticks, MOB_TABLE before)
    {
        Begin();
        EnemyControllerBase foe = Meet(before, Here, "earlier");
        int age = 0;
        Watch(foe, Here, ticks, over: () => ++age > Soonest && Prey.Hp < Prey.MaxHp);
        if (foe.InGame) foe.Kill();
        Watch(foe, Here, Falls);
        if (foe.InGame) foe.BackToPool();
        foreach (BulletBase shot in Scenes.FindAll<BulletBase>())
            if (!shot.bIsEnd) shot.BackToPool();
        Ticks(Gone);
        Prey.selfBuffManager.ClearBuff();
        VarnoBattleUtility.GlobalInvincible = false;
        return foe.SceneObject.IsOn ? null : Live(row);
    }
}
