using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Heroes as they are built for players get onto what moves.</summary>
public sealed class BoardingTests : ServedGame
{
    private const int LowTide = 251, Next = 261;

    /// <summary>Its floor is thin enough to slip between the rows in which he feels what is ahead.</summary>
    [Fact]
    public void Whoever_walks_against_a_lift_that_comes_down_steps_onto_it()
    {
        const float quay = 3, edge = 71, middle = 73;
        VarnoCharacter hero = Enter();
        Put(hero, edge - 1, quay);
        Until(() => Floor(middle) > quay + 2, 15);
        Until(() => Floor(middle) < quay + 1, 15);
        Keyboard.Feed("Right", true);
        Until(() => hero.Legs.LogicPosition.vec3.X > middle - 1, 5);
        Keyboard.Feed("Right", false);
        Assert.Equal(quay, hero.Legs.LogicPosition.vec3.Y, 0.4f);
    }

    /// <summary>Its shaft begins below the wall of its lock, and wherever that has a niche.</summary>
    [Theory]
    [InlineData(154.1f)]
    [InlineData(165.9f)]
    public void Whoever_gets_on_at_the_very_end_of_a_lift_rides_on_past_the_ceiling_beside_it(float end)
    {
        const float quay = 3, above = 8;
        VarnoCharacter hero = Enter();
        Put(hero, end, quay);
        Until(() => Floor(160) > above, 15);
        Assert.Equal(Floor(160), hero.Legs.LogicPosition.vec3.Y, 0.1f);
        Assert.Equal(end, hero.Legs.LogicPosition.vec3.X, HeroMovement.Width / 2);
    }

    private VarnoCharacter Enter()
    {
        Start();
        Login();
        // Whoever has been here hears no talk on the way.
        Until(() => Travel.Lead(Data.STAGE_TABLE_DICT[Next], Servers));
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[LowTide];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        return StageUpdate.GetMainPlayerVC()!;
    }

    private static void Put(VarnoCharacter hero, float x, float y)
    {
        hero.Legs.SetLogicPosition(new(new Vector3(x, y, 0)));
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });
    }

    /// <summary>How high the lift is there.</summary>
    private static float Floor(float x) => Physics2D.Ray(new(x, 12), -Vector2.UnitY, 12, Layers.Mask("SemiBlock")) is { Found: true, Point.Y: var top } ? top : float.MinValue;
}
