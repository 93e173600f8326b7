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
        Start();
        Login();
        // Whoever has been here hears no talk on the way.
        Until(() => Travel.Lead(Data.STAGE_TABLE_DICT[Next], Servers));
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[LowTide];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        hero.Legs.SetLogicPosition(new(new Vector3(edge - 1, quay, 0)));
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });
        Until(() => Floor() > quay + 2, 15);
        Until(() => Floor() < quay + 1, 15);
        Keyboard.Feed("Right", true);
        Until(() => hero.Legs.LogicPosition.vec3.X > middle - 1, 5);
        Keyboard.Feed("Right", false);
        Assert.Equal(quay, hero.Legs.LogicPosition.vec3.Y, 0.4f);

        static float Floor() => Physics2D.Ray(new(middle, quay + 5), -Vector2.UnitY, 10, Layers.Mask("SemiBlock")) is { Found: true, Point.Y: var top } ? top : float.MinValue;
    }
}
