namespace Varno.Battle.Tests;

public class CameraTests : EngineFixture
{
    private readonly CameraControl _camera;
    private readonly SceneObject _hero;
    private static GenericEventManager Events => GenericEventManager.Instance;

    public CameraTests()
    {
        _hero = new SceneObject("hero");
        (BoxCollider2D box, Controller2D body) = (_hero.Add<BoxCollider2D>(), _hero.Add<Controller2D>());
        (box.Size, box.Offset) = (new(0.8f, 1.4f), new(0, 0.7f));
        var eye = new SceneObject("camera");
        eye.Transform.Position = new(0, 2, -15);
        eye.Add<Camera>().Aspect = 16 / 9f;
        _camera = eye.Add<CameraControl>();
        _camera.Target = body;
        _camera.Init();
    }

    private static void Lock(float minX, float maxX, float minY = -10, float maxY = 20, int? noBack = null, float? speed = null) =>
        Events.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = minX, fMaxX = maxX, fMinY = minY, fMaxY = maxY, nNoBack = noBack, fSpeed = speed });

    private Vector3 At => _camera.Transform.Position;

    private void Walk(float to, float y = 0, int frames = 60)
    {
        Vector3 from = _hero.Transform.Position;
        for (int i = 1; i <= frames; i++)
        {
            _hero.Transform.Position = Vector3.Lerp(from, new(to, y, 0), i / (float)frames);
            Frames();
        }
    }

    [Fact]
    public void It_follows_at_the_edge_of_its_frame_and_ordinary_jumps_dont_move_it()
    {
        Lock(-50, 50);
        Walk(0.5f);
        Assert.Equal(0, At.X, 2);
        Walk(6);
        Assert.Equal(5.4f, At.X, 2);                                      // the hero's box touches the frame's right edge
        float height = At.Y;
        Walk(6, 2);
        Assert.Equal(height, At.Y, 2);
        Walk(6, 7);
        Assert.True(At.Y > height + 1);
    }

    [Fact]
    public void A_new_range_draws_it_in_evenly_and_the_last_one_comes_back()
    {
        Lock(-50, 50);
        Walk(0);
        _camera.Target!.Collisions.below = true;
        Lock(5, 40, speed: 6);
        float last = At.X;
        for (int i = 0; i < 30; i++)
        {
            Frames();
            Assert.InRange(At.X - last, 0.099f, 0.101f);                  // 6 units a second
            last = At.X;
        }
        Frames(240);
        float edge = 5 + StageHelper.Instance.fCameraWHalf;
        Assert.Equal(edge, At.X, 2);                                      // the frame ends where the range does
        Lock(0, 0, noBack: 5);
        Frames(300);
        Assert.Equal((0.6f, 30f), (MathF.Round(At.X, 2), _camera.fSpeed));
    }

    [Fact]
    public void It_goes_to_him_from_where_a_script_has_left_it()
    {
        Lock(-50, 50, speed: 6);
        Walk(0);
        Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = false });
        _camera.Transform.Position += new Vector3(12, 0, 0);
        Walk(9);
        Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true });
        float from = At.X;
        Frames();
        Assert.InRange(from - At.X, 0, 0.15f);
        Frames(60);
        Assert.InRange(At.X, 9, 10);
    }

    [Fact]
    public void Some_stages_go_only_one_way()
    {
        Lock(-50, 50, noBack: 1);
        Walk(10);
        float x = At.X;
        Walk(-10, frames: 120);
        Assert.Equal(x, At.X, 1);
    }

    [Fact]
    public void A_window_of_another_shape_shows_no_more_than_the_stage()
    {
        Camera eye = _camera.SceneObject.Get<Camera>()!;
        eye.Aspect = 0;                                                   // that of the window
        _ = UIManager.Instance;
        Lock(-20, 20);
        Walk(30, frames: 240);
        foreach ((int width, int height) in new[] { (2560, 1080), (1280, 960) })
        {
            Screen.SetSize(width, height);
            Frames(120);
            float shown = MathF.Tan(eye.FieldOfView * MathF.PI / 360) * 15 * width / height;
            Assert.Equal((20f, shown), (At.X + shown, StageHelper.Instance.fCameraWHalf), Near);
        }
    }

    [Fact]
    public void An_upright_window_shows_nothing_below_the_ground_and_one_that_changes_still_shows_the_hero()
    {
        _camera.SceneObject.Get<Camera>()!.Aspect = 0;                    // that of the window
        _ = UIManager.Instance;
        Screen.SetSize(720, 1280);
        Frames(2);
        Lock(-50, 50, -3, 12);
        Walk(0);
        float half = StageHelper.Instance.fCameraHHalf;
        Assert.True(2 * half > 15);
        Assert.Equal(-3, At.Y - half, 0.2f);
        _camera.VerticalOffset = -1.5f;                                   // also in a room that is seen a little lower
        Walk(0);
        Assert.Equal(-3, At.Y - half, 0.2f);
        _camera.VerticalOffset = 0.1f;
        Screen.SetSize(1280, 720);
        Frames(2);
        Assert.InRange(At.Y, 0, StageHelper.Instance.fCameraHHalf);
        Assert.Equal((-3f, 12f), (_camera.CameraMinRangeY, _camera.CameraMaxRangeY), Near);
    }

    [Fact]
    public void It_settles_on_the_floor_on_which_somebody_stands()
    {
        Lock(-50, 50);
        Walk(0);
        float height = At.Y;
        Walk(0, 2);
        Assert.Equal(height, At.Y, 2);                                    // a jump
        _camera.Target!.Collisions.below = true;
        Frames(90);
        Assert.Equal(height + 2, At.Y, 0.05f);
    }

    [Fact]
    public void Whoever_jumps_from_ledge_to_ledge_without_a_rest_sees_the_next_one()
    {
        Lock(-50, 50, maxY: 60);
        Walk(0);
        for (int ledge = 2; ledge <= 20; ledge += 2)
        {
            _camera.Target!.Collisions.below = false;
            Walk(0, ledge + 0.2f, 22);
            Walk(0, ledge, 3);
            _camera.Target.Collisions.below = true;
            Frames(6);
            Assert.True(At.Y + StageHelper.Instance.fCameraHHalf > ledge + 3, $"on {ledge}");
        }
    }

    [Fact]
    public void The_bar_of_whoever_stands_right_below_the_upper_edge_stays_in_the_picture()
    {
        ObjInfoBar bar = InfoBarTests.Read().Copy(_hero.Transform).Get<ObjInfoBar>()!;
        bar.InitBuff(new(0, 2, 0));
        Frames(2);
        Assert.Equal(2, bar.Transform.LocalPosition.Y, 2);
        float edge = At.Y + StageHelper.Instance.fCameraHHalf;
        _hero.Transform.Position = new(0, edge - 1.8f, 0);
        Frames(1);
        Assert.InRange(bar.Transform.Position.Y, edge - 0.5f, edge - 0.1f);
    }

    [Fact]
    public void Whoever_rises_or_falls_fast_stays_in_the_picture()
    {
        Lock(-50, 50, -40, speed: 10);
        Walk(0);
        for (float y = 0; y < 12; y += 0.2f)
        {
            Walk(0, y, 1);
            Assert.True(y + 1.4f <= At.Y + StageHelper.Instance.fCameraHHalf, $"at {y}");
        }
        (float last, float pace) = (At.Y, 0);
        for (float y = 12; y > -20; y -= 0.25f)
        {
            Walk(0, y, 1);
            Assert.True(y >= At.Y - StageHelper.Instance.fCameraHHalf, $"at {y}");
            Assert.InRange(At.Y - last - pace, -0.1f, 0.1f);              // without a jolt
            (last, pace) = (At.Y, At.Y - last);
        }
    }

    [Fact]
    public void From_near_it_shows_nothing_beyond_the_stage()
    {
        Lock(-20, 20, 0, 9);
        _camera.VerticalOffset = -1.5f;
        Walk(19.5f);
        Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { nMode = 1, roominpos = new(19.5f, 1.4f, 0), fRoomInTime = 0.5f, fRoomOutTime = -1, fRoomInFov = 15, bDontPlayMotion = true });
        for (int i = 0; i < 60; i++)
        {
            float height = At.Y;
            Frames(1);
            Assert.Equal(height, At.Y, 0.2f);                             // without a jolt
            // Also on the way there
            Assert.Equal(20, At.X + MathF.Tan(VarnoSceneManager.Instance.MainCamera!.FieldOfView * MathF.PI / 360) * -At.Z * 16 / 9, 0.05f);
        }
    }

    [Fact]
    public void It_comes_close_to_whoever_stands_at_the_end_of_a_room_and_shows_no_more_than_its_ground()
    {
        Lock(-20, 20, 0, 9);
        Walk(18);
        var foe = new SceneObject("foe");
        foe.Transform.Position = new(19, 0, 0);
        _camera.Glance(foe.Transform);
        for (int i = 0; i < 30; i++)
        {
            Frames(1);
            Assert.InRange(At.X + MathF.Tan(VarnoSceneManager.Instance.MainCamera!.FieldOfView * MathF.PI / 360) * -At.Z * 16 / 9, 19, 20.7f);
        }
    }

    [Fact]
    public void Whoever_goes_down_a_slope_sees_where_it_leads_but_nothing_below_the_room()
    {
        Lock(-50, 50, -30, 20);
        Walk(0);
        _camera.Target!.Collisions.below = true;
        Frames(60);
        float level = At.Y;
        Walk(12, -12, 120);
        Assert.InRange(At.Y, -12 + level - 2, -12 + level);
        Walk(29, -29, 120);
        Assert.Equal(-30 + StageHelper.Instance.fCameraHHalf, At.Y, 0.2f);
    }

    private static readonly IEqualityComparer<(float, float)> Near = EqualityComparer<(float, float)>.Create((a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.02f);

    [Fact]
    public void A_range_that_comes_in_a_shake_ends_it()
    {
        Lock(-50, 50);
        Walk(10);
        Events.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 3f);
        Frames(3);
        Lock(-50, 50);
        Frames(30);
        Assert.Equal(At, CameraControl.StillPlace);
    }

    [Fact]
    public void A_shake_ends_where_the_camera_would_be_without_it()
    {
        Lock(-50, 50);
        Walk(10);
        Vector3 calm = At;
        Events.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 5f);
        float most = 0;
        for (int i = 0; i < 11; i++)
        {
            Frames();
            most = MathF.Max(most, Vector3.Distance(At, calm));
        }
        Assert.InRange(most, 0.05f, 0.31f);
        Frames(3);
        Assert.Equal(calm.X, At.X, 2);
        Assert.Equal(CameraControl.CameraEvent.Focus, _camera.CurrentCameraEvent);
    }

    [Fact]
    public void A_script_may_take_it_away_and_gives_it_back_as_it_was()
    {
        Lock(-50, 50);
        Walk(3);
        Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { nMode = 3 });
        Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { nMode = 3 });
        Walk(12);
        Assert.True(At.X < 4);
        Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { nMode = 4, bRightNow = true });
        Frames(2);
        Assert.Equal(12, At.X, 1);
    }
}
