namespace Varno.Game.Tests;

public class CameraAndWeatherTests : EngineFixture
{
    private static GenericEventManager Events => GenericEventManager.Instance;

    public CameraAndWeatherTests()
    {
        EffectLibrary.Read("test.effect", "wet life=9 loop | stream rate=60 t=.5");
        Templates.Add("fxcamera_test.template", "<template><CameraRainEffectController fx=\"Drops\"/><node name=\"Drops\"><ParticleSystem Look=\"wet\" PlayOnShow=\"false\"/></node></template>");
        Templates.Add("RainPrefab2D.template", "<template><RainEffect drops=\"Drops\"/><node name=\"Drops\"><ParticleSystem Look=\"wet\"/></node></template>");
        Templates.Add("multicloud.template", "<template><UVScrollMaterial renderers=\"Bank\" min=\"-5 0 0\" max=\"5 2 0\"/><node name=\"Bank\"><ParticleSystem Look=\"wet\"/><ParticleRenderer/></node></template>");
    }

    private static Camera Camera(string name, string layers)
    {
        Camera camera = new SceneObject(name).Add<Camera>();
        camera.CullingMask = Layers.Mask(layers.Split(' '));
        return camera;
    }

    [Fact]
    public void Effects_over_the_picture_follow_the_last_word()
    {
        SceneObject camera = Camera("main", "Default").SceneObject;
        camera.Add<CameraEffectManager>();
        Frames();
        foreach (string none in new[] { "", "null" }) Events.NotifyEvent(EventManager.ID.CAMERA_EFFECT_CTRL, true, none);
        Assert.Equal(0, camera.Transform.ChildCount);
        for (int i = 0; i < 2; i++) Events.NotifyEvent(EventManager.ID.CAMERA_EFFECT_CTRL, true, "fxcamera_test");
        Assert.Equal(1, camera.Transform.ChildCount);
        var rain = camera.GetBelow<CameraRainEffectController>()!;
        Assert.True(rain.IsPlaying());
        Events.NotifyEvent(EventManager.ID.CAMERA_EFFECT_CTRL, false, "fxcamera_test");
        Assert.False(rain.IsPlaying() || rain.SceneObject.IsOn);
    }

    [Theory]
    [InlineData(2, 0.75f, true)]
    [InlineData(0, 0.75f, false)]
    [InlineData(2, 0.5f, false)]
    public void Rain_falls_as_hard_as_the_stage_says_unless_the_player_wants_none(int effects, float resolution, bool rains)
    {
        (VarnoPlayerLocalData.Instance.SaveData.Setting.scrEffect, VarnoPlayerLocalData.Instance.SaveData.Setting.ResolutionRate) = (effects, resolution);
        SceneObject stage = new("stage");
        stage.Add<WeatherSystem>().WeatherType = WeatherSystem.Weath_Type.RAIN;
        Frames(2);
        Events.NotifyEvent(EventManager.ID.WEATHER_SYSTEM_CTRL, true, 2, false);
        ParticleSystem? drops = stage.GetBelow<ParticleSystem>();
        Assert.Equal(rains, drops is not null);
        if (drops is null) return;
        Assert.Equal(0.5f, drops.RateFactor);
        Events.NotifyEvent(EventManager.ID.WEATHER_SYSTEM_CTRL, false, 0, true);
        Frames(30);
        Assert.InRange(drops.RateFactor, 0.1f, 0.4f);
        Frames(60);
        Assert.Equal(0, drops.RateFactor);
    }

    [Fact]
    public void Clouds_wait_to_be_called_and_go_with_the_camera()
    {
        Camera main = Camera("main", "Default");
        SceneObject stage = new("stage");
        stage.Add<WeatherSystem>().WeatherType = WeatherSystem.Weath_Type.CLOUD;
        Frames(2);
        UVScrollMaterial clouds = stage.GetBelow<UVScrollMaterial>(includeOff: true)!;
        Assert.False(clouds.SceneObject.IsOn);
        Events.NotifyEvent(EventManager.ID.WEATHER_SYSTEM_CTRL, true, 1, false);
        main.Transform.Position = new(40, 1.85f, -15);
        Frames();
        Assert.Equal((new Vector3(40, 7, 0), new Vector3(15.5f, 1, 2)), (clouds.renderers[0].Transform.Position, clouds.renderers[0].Transform.LocalScale));
    }

    [Theory]
    [InlineData(WeatherSystem.Weath_Type.RAIN, WeatherSystem.Weath_Type.CLOUD)]
    [InlineData(WeatherSystem.Weath_Type.CLOUD, WeatherSystem.Weath_Type.RAIN)]
    public void It_can_rain_out_of_clouds(WeatherSystem.Weath_Type first, WeatherSystem.Weath_Type second)
    {
        SceneObject stage = new("stage");
        foreach (WeatherSystem.Weath_Type type in new[] { first, second })
        {
            var part = new SceneObject($"{type}");
            part.Transform.SetParent(stage.Transform, false);
            part.Add<WeatherSystem>().WeatherType = type;
            Frames();
        }
        Frames(2);
        Assert.Single(stage.GetAllBelow<RainEffect>(includeOff: true));
        Assert.Single(stage.GetAllBelow<UVScrollMaterial>(includeOff: true));
    }
}
