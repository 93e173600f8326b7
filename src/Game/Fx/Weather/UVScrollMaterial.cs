/*
 * Dresses a stack of cloud renderers once and then holds them above the camera's view. OnCreated
 * writes textures, colours and scroll values into the renderers' property blocks; OnStarted finds
 * the camera and learns from the parent's WeatherSystem whether the clouds begin switched on.
 * OnLateFrame detaches the object and places and sizes the layers anew, so OnStarted has to read
 * the parent before that.
 */
using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>Layers of cloud that stretch across the view and go with the camera.</summary>
public sealed class UVScrollMaterial : Component, IWeather
{
    private static readonly int MainTexId = Shaders.Id("_MainTex"), NoiseId = Shaders.Id("_Noise"), ColorId = Shaders.Id("_Color"), SpeedX = Shaders.Id("_SpeedX"),
        SpeedY = Shaders.Id("_SpeedY"), FactorTimeId = Shaders.Id("_distortFactorTime"), FactorId = Shaders.Id("_distortFactor");

    private const float Above = 3, Wider = 0.5f, Deeper = 2;
    /// <summary>How high the camera stands over a street for which the layers' height is meant.</summary>
    private const float Eye = 1.85f;

    [TemplateField] public Camera? Camera;
    [TemplateField] public bool FollowCamera = true;
    /// <summary>Corners of the box that gives the layers their width and height.</summary>
    [TemplateField] public Vector3 min, max;
    [TemplateField] public float WidthMultiplier = 1.5f;
    [TemplateField] public Renderer[] renderers = [];
    [TemplateField] public Texture? MainTex, NoiseTex;
    /// <summary>One for each layer.</summary>
    [TemplateField] public Color[] Color = [];
    [TemplateField] public float[] MoveSpeedX = [], MoveSpeedY = [], FactorTime = [], factor = [];

    protected override void OnCreated()
    {
        if (renderers.Length == 0) return;
        // One block serves all layers and isn't cleared between them, so a layer past the end of
        // an array keeps the value of the one before: with three renderers and one Color, all
        // three get Color[0]. An empty array leaves what renderers[0] had.
        var mpb = new PropertyBlock();
        renderers[0].GetProperties(mpb);
        if (MainTex is not null) mpb.Set(MainTexId, MainTex);
        if (NoiseTex is not null) mpb.Set(NoiseId, NoiseTex);
        for (int i = 0; i < renderers.Length; i++)
        {
            if (i < Color.Length) mpb.Set(ColorId, Color[i]);
            Set(SpeedX, MoveSpeedX);
            Set(SpeedY, MoveSpeedY);
            Set(FactorTimeId, FactorTime);
            Set(FactorId, factor);
            renderers[i].SetProperties(mpb);

            void Set(int id, float[] values) { if (i < values.Length) mpb.Set(id, values[i]); }
        }
    }

    protected override void OnStarted()
    {
        Camera ??= VarnoSceneManager.Instance.MainCamera;
        if (Transform.Parent?.SceneObject.Get<WeatherSystem>() is not { } weather) return;
        if (weather.isStartActive) GenericEventManager.Instance.NotifyEvent(EventManager.ID.WEATHER_SYSTEM_CTRL, true, weather.StartActiveLevel, weather.isStartActiveFade);
        else SceneObject.IsOn = false;
    }

    public void EffectSubjoin(int level, bool fade) => SceneObject.IsOn = true;
    /// <summary>
    /// Level and fade don't count here: lowering to 3 hides the clouds as wholly as lowering to 0.
    /// </summary>
    public void EffectLessen(int level, bool fade) => SceneObject.IsOn = false;

    protected override void OnLateFrame()
    {
        // From now on it has a place of its own in the world.
        if (Transform.Parent is not null) Transform.SetParent(null);
        // The top lies one box height above the box: with min.Y 2 and max.Y 5 it is 8.
        float width = (max.X - min.X) * WidthMultiplier, top = max.Y + (max.Y - min.Y);
        int fx = VarnoLayerManager.Instance.FxLayer;
        foreach (Renderer r in renderers)
        {
            bool near = r.SceneObject.Layer == fx;
            Vector3 at = r.Transform.Position;
            // Without a camera to follow, the layer keeps its own X, and Eye cancels out in the
            // height below.
            Vector3 eye = FollowCamera && Exists(Camera) ? Camera.Transform.Position : new(at.X, Eye, 0);
            // With the eye at 2.85 and a top of 8, a layer on FxLayer hangs at 9 and the others at
            // 12.
            r.Transform.Position = new(eye.X, eye.Y - Eye + (near ? top : top + Above), at.Z);
            r.Transform.LocalScale = near ? new(width, 1, 1) : new(width + Wider, 1, Deeper);
        }
    }
}
