using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>What players see of a Warden in a room that is wider than the picture.</summary>
public sealed class WardenPictureTests : WardenStageFixture
{
    private const int Rask = 10141;

    [Fact]
    public void The_picture_goes_to_the_Wardens_side_and_to_whoever_falls_outside_it()
    {
        Begin(40);
        Meet(Data.STAGE_TABLE_DICT[Rask]);
        Until(() => Moves.Now(Warden) == 0, 30);
        StageUpdate.bIsHost = false;
        (float left, float right) = Ends();
        Stand(Hero, left + 8);
        Stand(Warden, left + 18);
        Frames(40, Tick);
        Assert.True(IsSeen(Hero) && IsSeen(Warden), $"he is at {Warden.Transform.Position.X - left}, the picture's middle at {CameraControl.StillPlace!.Value.X - left}");

        Stand(Hero, left + 2);
        Stand(Warden, right - 2);
        Frames(40, Tick);
        Assert.True(IsSeen(Hero) && !IsSeen(Warden));
        Warden.Kill();
        Frames(20, Tick);
        Assert.True(IsSeen(Warden), "he falls unseen");
    }

    private static void Stand(StageObjBase who, float x) => who.SceneObject.Get<Controller2D>()!.SetLogicPosition(who.SceneObject.Get<Controller2D>()!.LogicPosition with { x = (int)(x * 1000) });

    private static bool IsSeen(StageObjBase who) => MathF.Abs(who.Transform.Position.X - CameraControl.StillPlace!.Value.X) < StageHelper.Instance.fCameraWHalf;
}
