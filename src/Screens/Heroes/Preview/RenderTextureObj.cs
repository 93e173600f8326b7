namespace Varno.Screens.Heroes;

/// <summary>Films one model for a picture on a screen: a hero with weapon or debut, a weapon on a turntable, or the foe of a chip.</summary>
public sealed partial class RenderTextureObj : Component
{
    public enum RenderType { NONE, CHARACTER, WEAPON, Enemy }

    private const int Width = 1920, Height = 1080, InvisibleLayer = 2;

    [TemplateField] public float fixedFov = 31.5f;
    [Bound] private Camera renderCamera = null!;
    /// <summary>Screens let the player turn it.</summary>
    [Bound] public Transform RenderPosition = null!;

    private RenderType renderType;
    private RenderTexture? tRenderTexture;
    private RawImage? _image;
    private EmptyBlockUI? _block;
    private int renderLayer, nLoadCount;
    private bool isCanvasActive = true, bModelLoaded;
    private (int Width, int Height) _window;
    private string modelName = "";

    /// <summary>It shows whoever leads the player's crew, also after a change. Off for a certain hero.</summary>
    public bool FollowsPlayer { get; set; } = true;
    public HeroAct Act { get; set; }
    /// <summary>How often the introduction of each hero has been watched here.</summary>
    internal Dictionary<int, int> Watched { get; set; } = [];
    /// <summary>The debut begins with its loop.</summary>
    public bool CharacterDebutForceLoop { get; set; }
    public int RenderLayer => isCanvasActive ? renderLayer : InvisibleLayer;

    private static AssetsBundleManager Assets => AssetsBundleManager.Instance;

    public bool IsCanDelete() => nLoadCount == 0;
    public bool IsModelLoaded() => bModelLoaded;

    protected override void OnEnabled()
    {
        this.Hear<CHARACTER_TABLE, WEAPON_TABLE?, SKIN_TABLE?>(EventManager.ID.UPDATE_RENDER_CHARACTER, (hero, weapon, skin) =>
        {
            if (FollowsPlayer) UpdateCharacter(hero, weapon, skin);
        });
        this.Hear(EventManager.ID.BACK_TO_HOMETOP, BackToHometop);
    }

    protected override void OnRemoved()
    {
        ReleaseMemory();
        Unblock();                  // its model will never arrive
    }

    private void BackToHometop() => EngineObject.Remove(SceneObject);

    /// <summary>Makes this the preview of a hero. Layer 0 stands for the one that previews usually have.</summary>
    public void AssignNewRender(CHARACTER_TABLE character, WEAPON_TABLE? weapon, SKIN_TABLE? skin, float x, float y, float z, RawImage image, int layer)
    {
        Begin(RenderType.CHARACTER, new(x, y, z), new(5, 135, 0), image, layer);
        UpdateCharacter(character, weapon, skin);
    }

    public void AssignNewEnemyRender(string enemy, float x, float y, float z, RawImage image, int layer)
    {
        Begin(RenderType.Enemy, new(x, y, z), new(5, 135, 0), image, layer);
        UpdateModelName(enemy);
    }

    public void AssignNewWeaponRender(WEAPON_TABLE weapon, float x, float y, float z, RawImage image, int layer)
    {
        Begin(RenderType.WEAPON, new(x, y, z), Vector3.Zero, image, layer);
        UpdateWeapon(weapon);
    }

    private void Begin(RenderType type, Vector3 at, Vector3 turn, RawImage image, int layer)
    {
        (renderType, renderLayer) = (type, layer == 0 ? Layers.Number("RenderTexture") : layer);
        (RenderPosition.LocalPosition, RenderPosition.LocalEuler) = (at, turn);
        _image = image;
        Refit();
    }

    /// <summary>Films anew for the place that the picture has now.</summary>
    internal void Refit()
    {
        if (_image is not { } image || !Exists(image)) return;
        ReleaseMemory();
        _window = (Screen.Width, Screen.Height);
        float rate = VarnoGameManager.Instance.ScreenRate * Math.Max(1, UiSpace.PixelsPerPoint);
        // As large as the place that it is shown in, so that nothing is stretched, cut or blurred.
        Vector2 place = image.RectTransform.Rect.Size;
        if (place.X < 1 || place.Y < 1) place = new(Width, Height);
        renderCamera.Target = tRenderTexture = new((int)MathF.Ceiling(place.X * rate), (int)MathF.Ceiling(place.Y * rate), colors: VarnoGameManager.GetHDRTextureFormat());
        if (renderCamera.SceneObject.Get<Bloom>() is { } glow) glow.ComponentEnabled = Screen.HasTimeToShine;
        (image.Texture, image.Color) = (tRenderTexture, Color.White);
    }

    private void ReleaseMemory()
    {
        renderCamera.Target = null;
        if (Exists(_image) && ReferenceEquals(_image!.Texture, tRenderTexture)) _image.Texture = null;
        tRenderTexture?.Dispose();
        tRenderTexture = null;
    }

    /// <summary>Shows or hides it; what arrives while it is hidden stays unseen until it is shown.</summary>
    public void SetCameraActive(bool active)
    {
        isCanvasActive = active;
        renderCamera.CullingMask = active ? 1 << renderLayer : 0;
        Layers.SetAll(RenderPosition.SceneObject, RenderLayer);
    }

    /// <summary>The camera of an introduction comes nearer, or with 0 goes back.</summary>
    internal void UpdateFov(int degrees, float time)
    {
        if (Act != HeroAct.Introduce) return;
        Tweens.CancelOwner(renderCamera);
        Tweens.Value(renderCamera, renderCamera.FieldOfView, degrees == 0 ? fixedFov : degrees, time, fov => renderCamera.FieldOfView = fov).With(Ease.CubicInOut).IgnoreTimeScale();
    }

    /// <summary>Nothing may be touched while a model arrives.</summary>
    private void Block()
    {
        bModelLoaded = false;
        if (Exists(_block)) return;
        _block = UI.OpenNow(EmptyBlockUI.OverAll);
        _block.SetBlock(true);
    }

    private void SetLoaded()
    {
        bModelLoaded = true;
        Unblock();
        SetCameraActive(isCanvasActive);
    }

    /// <summary>At once: whoever sees the model presses on.</summary>
    private void Unblock()
    {
        if (Exists(_block)) _block!.CloseUIBase();
        _block = null;
    }

    /// <summary>Counts a load that has begun; the result ends it. What arrives after the preview has gone is dropped.</summary>
    private Action<T?> Loading<T>(Action<T?> loaded) where T : class
    {
        nLoadCount++;
        return asset =>
        {
            nLoadCount--;
            if (Exists(this)) loaded(asset);
        };
    }
}
