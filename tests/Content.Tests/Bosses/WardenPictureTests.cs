using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>What players see of a Warden in a room that is wider than the picture.</summary>
public sealed class WardenPictureTests : WardenStageFixture
{
    private const int Rask = 10141, Ula = 10151, Harl = 10271, RoadWorks = 10351, Rond = 10661, Huff = 11721, SeveralInTurn = 60201;

    [Fact]
    public void The_picture_goes_to_the_Wardens_side_opens_for_him_and_goes_to_whoever_falls_outside_it()
    {
        (float left, float right) = Rests();
        Stand(Hero, left + 8);
        Stand(Warden, left + 18);
        Frames(40, Tick);
        Assert.True(IsSeen(Hero) && IsSeen(Warden), $"he is at {Warden.Transform.Position.X - left}, the picture's middle at {CameraControl.StillPlace!.Value.X - left}");

        float half = StageHelper.Instance.fCameraWHalf;
        Stand(Hero, left + 2);
        Stand(Warden, left + 20);
        Frames(60, Tick);
        Assert.True(IsSeen(Hero) && IsSeen(Warden) && StageHelper.Instance.fCameraWHalf > half, "the picture doesn't open");

        Stand(Warden, right - 2);
        Frames(40, Tick);
        Assert.True(IsSeen(Hero) && !IsSeen(Warden));
        Warden.Kill();
        Frames(20, Tick);
        Assert.True(IsSeen(Warden), "he falls unseen");
    }

    /// <summary>One of them begins on a road high above the floor.</summary>
    [Theory]
    [InlineData(Rask)]
    [InlineData(RoadWorks)]
    public void A_wide_window_shows_as_much_above_a_Warden_as_any_other(int stage)
    {
        Rests(stage);
        float usual = StageHelper.Instance.fCameraHHalf;
        Screen.SetSize(2560, 1080);
        Frames(2);
        Assert.True(StageHelper.Instance.fCameraHHalf < usual - 0.5f);
        Frames(60, Tick);
        Assert.Equal(usual, StageHelper.Instance.fCameraHHalf, 0.01f);
        Assert.True(Warden.Controller.Collider2D.Bounds.Max.Y < CameraControl.StillPlace!.Value.Y + usual);
    }

    [Fact]
    public void The_picture_stays_open_for_the_next_Warden()
    {
        (float left, float right) = Rests(SeveralInTurn);
        float half = StageHelper.Instance.fCameraWHalf;
        Stand(Hero, left + 2);
        Stand(Warden, right - 4);
        Frames(80, Tick);
        float open = StageHelper.Instance.fCameraWHalf, least = open;
        Assert.True(open > half + 1);
        Stand(Hero, left + 12);
        StageUpdate.bIsHost = true;
        Warden.Kill();
        Until(() =>
        {
            least = Math.Min(least, StageHelper.Instance.fCameraWHalf);
            return Fight.Now.Foes.Exists(foe => foe.mEnemy is { IsBoss: true, InGame: true, Hp: > 0 } next && next != Warden);
        }, 20);
        Assert.Equal(open, least, 0.1f);
    }

    [Fact]
    public void Whoever_waits_on_a_ledge_for_the_next_Warden_sees_the_floor_to_which_he_comes()
    {
        Rests(SeveralInTurn);
        Hero.Controller.SetLogicPosition(new VInt3(Places().First(static place => place.Name.StartsWith("ledge")).Place));
        Frames(30, Tick);
        float before = CameraControl.StillPlace!.Value.Y;
        StageUpdate.bIsHost = true;
        Warden.Kill();
        Until(() => Fight.Now.Foes.Exists(foe => foe.mEnemy is { IsBoss: true, InGame: true, Hp: > 0 } next && next != Warden), 20);
        Assert.Equal(before, CameraControl.StillPlace!.Value.Y, 0.3f);
    }

    /// <summary>His friend has begun the fight far ahead of him.</summary>
    [Fact]
    public void Whoever_is_fetched_to_a_Warden_sees_him_from_as_near_as_everybody()
    {
        float left = Rests().Left, half = StageHelper.Instance.fCameraWHalf;
        Stand(Hero, left + 2);
        Stand(Warden, left + 20);
        Frames(60, Tick);
        Assert.True(StageHelper.Instance.fCameraWHalf > half + 1);
        Stand(Hero, left + 12);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });
        Frames(60, Tick);
        Assert.Equal(half, StageHelper.Instance.fCameraWHalf, .01f);
    }

    /// <summary>He gets up at the end of the room, and has a moment to run back.</summary>
    [Fact]
    public void Whoever_has_got_up_far_from_a_Warden_sees_him_from_as_near_as_before()
    {
        float left = Rests().Left, half = StageHelper.Instance.fCameraWHalf;
        Stand(Hero, left + 14);
        Stand(Warden, left + 20);
        Frames(10, Tick);
        Hero.Hurt(new() { dmg = int.MaxValue / 2 });
        Frames(4, Tick);
        Assert.True(Hero.Hp < 1);
        Hero.ContinueCall(Hero.sNetSerialID, true, left + 2, Hero.Transform.Position.Y);
        Frames(60, Tick);
        Assert.Equal(half, StageHelper.Instance.fCameraWHalf, .01f);
        Frames(60, Tick);
        Assert.True(StageHelper.Instance.fCameraWHalf > half + 1);
    }

    [Theory]
    [InlineData(14)]
    [InlineData(16)]
    [InlineData(18)]
    [InlineData(20)]
    [InlineData(21)]
    public void Beside_a_Warden_who_falls_far_away_the_hero_is_seen_whole_or_not_at_all(int far)
    {
        const float body = 0.8f, big = 1.6f;
        float left = Rests(Huff).Left;
        Stand(Hero, left + 2);
        Stand(Warden, left + 2 + far);
        Frames(80, Tick);
        Warden.Kill();
        Frames(40, Tick);
        float hero = Inside(Hero), warden = Inside(Warden);
        Assert.True(MathF.Abs(hero) > body && warden > big, $"he is {hero} from its edge, and she {warden}");

        static float Inside(StageObjBase who) => StageHelper.Instance.fCameraWHalf - MathF.Abs(who.Transform.Position.X - CameraControl.StillPlace!.Value.X);
    }

    [Fact]
    public void Whoever_runs_away_from_a_Warden_and_back_stays_in_a_picture_that_ends_just_behind_the_room()
    {
        const float fromEdge = 1.7f, fromWall = 4;
        (float left, float right) = Rests();
        Stand(Hero, right - 12);
        Stand(Warden, right - 2);
        Frames(40, Tick);
        float least = float.MaxValue, beyond = float.MinValue;
        foreach (string key in new[] { "Left", "Right" })
        {
            Keyboard.Feed(key, true);
            for (int i = 0; i < 400 && (key == "Left" ? Hero.Transform.Position.X > left + fromWall : Hero.Transform.Position.X < right - 2 * fromWall); i++)
            {
                Frames();
                (float eye, float half) = (CameraControl.StillPlace!.Value.X, StageHelper.Instance.fCameraWHalf);
                least = Math.Min(least, half - MathF.Abs(Hero.Transform.Position.X - eye));
                beyond = Math.Max(beyond, eye + half - right);
            }
            Keyboard.Feed(key, false);
        }
        Assert.True(least > fromEdge && beyond < 0.75f, $"he comes as near as {least} to its edge, and it shows {beyond} beyond the room");
    }

    [Theory]
    [InlineData(6000)]
    [InlineData(9000)]
    public void Whoever_is_beaten_at_the_top_of_a_leap_is_seen_beside_the_hero(int leap)
    {
        Rests(Harl);
        (Warden.Motion.IgnoreGravity, VInt3 floor) = (true, Warden.Controller.LogicPosition);
        Warden.Controller.SetLogicPosition(floor with { y = floor.y + leap });
        Frames(2, Tick);
        Assert.False(IsInside());
        Warden.Kill();
        Frames(20, Tick);
        Assert.True(IsInside(), "he falls above the picture");
        Assert.True(Hero.Controller.Collider2D.Bounds.Min.Y > CameraControl.StillPlace!.Value.Y - StageHelper.Instance.fCameraHHalf, "the hero has left it");

        bool IsInside() => Warden.Controller.Collider2D.Bounds.Max.Y < CameraControl.StillPlace!.Value.Y + StageHelper.Instance.fCameraHHalf;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_stands_in_a_corner_of_the_room_is_seen_whole(bool onRight)
    {
        const float body = 0.8f;
        (float left, float right) = Rests();
        Stand(Hero, onRight ? right - 0.4f : left + 0.4f);
        Stand(Warden, onRight ? right - 8 : left + 8);
        Frames(60, Tick);
        Assert.True(StageHelper.Instance.fCameraWHalf - MathF.Abs(Hero.Transform.Position.X - CameraControl.StillPlace!.Value.X) > body);
    }

    /// <summary>Some Wardens lift whom they catch.</summary>
    [Fact]
    public void Whoever_was_thrown_up_and_lands_on_a_ledge_sees_the_floor_again()
    {
        Rests(Ula);
        float before = CameraControl.StillPlace!.Value.Y;
        Vector3 ledge = Places().First(static place => place.Name.StartsWith("ledge")).Place;
        Hero.Controller.SetLogicPosition(new VInt3(ledge + 5 * Vector3.UnitY));
        Frames(10, Tick);
        Assert.True(CameraControl.StillPlace!.Value.Y > before + 1);
        Frames(60, Tick);
        Assert.Equal(ledge.Y, Hero.Controller.Collider2D.Bounds.Min.Y, 0.1f);
        Assert.Equal(before, CameraControl.StillPlace!.Value.Y, 0.3f);
    }

    [Theory]
    [InlineData(Rask)]
    [InlineData(Rond)]
    public void Helpers_go_with_the_Warden_and_so_does_the_way_out(int stage)
    {
        Begin(40);
        Meet(Data.STAGE_TABLE_DICT[stage]);
        Until(() =>
        {
            Hero.Hp = Hero.MaxHp;
            return Fight.Now.Foes.Count > 1;
        }, 60);
        SceneObject pause = BattleInfoUI.Instance!.Transform.FindDeep("OptionBtn")!.SceneObject;
        Assert.True(pause.IsOn);
        Warden.Kill();
        Frames(4, Tick);
        Assert.False(pause.IsOn);
        Until(() => Fight.Now.Foes.TrueForAll(static foe => foe.mEnemy!.Hp < 1), 1);
    }

    /// <summary>The Warden only stands there.</summary>
    private (float Left, float Right) Rests(int stage = Rask)
    {
        Begin(40);
        Meet(Data.STAGE_TABLE_DICT[stage]);
        Until(() => Moves.Now(Warden) == 0, 30);
        StageUpdate.bIsHost = false;
        return Ends();
    }

    private static void Stand(StageObjBase who, float x) => who.SceneObject.Get<Controller2D>()!.SetLogicPosition(who.SceneObject.Get<Controller2D>()!.LogicPosition with { x = (int)(x * 1000) });

    private static bool IsSeen(StageObjBase who) => MathF.Abs(who.Transform.Position.X - CameraControl.StillPlace!.Value.X) < StageHelper.Instance.fCameraWHalf;
}
