namespace Varno.Screens.Heroes;

/// <summary>What a hero does in a preview: stand with a weapon in hand, introduce himself, or be glad of a victory. Whoever poses begins where an introduction ends.</summary>
public enum HeroAct { Stand, Introduce, Cheer, Pose }

/// <summary>A model in the place that its figure has: a hero with a weapon in hand, a weapon on its turntable, or the foe of a chip. Without further word the player's own hero.</summary>
public sealed class ModelFigure : Component
{
    /// <summary>The look that is worn.</summary>
    internal const int Own = 0;
    /// <summary>The look that a hero came with, whatever is worn.</summary>
    public const int Plain = -1;

    /// <summary>How far away a hero stands, and how high.</summary>
    [TemplateField] public float distance = 4.4f, height = -0.6f;

    [TemplateField] public HeroAct act;

    /// <summary>Where the player turns the figure, if anywhere.</summary>
    public ModelRotateDrag? Turner { get; set; }

    private RenderTextureObj? _preview;
    private Action<RenderTextureObj, RawImage>? _film;
    private object? _shown;
    /// <summary>How often the player has watched whose introduction to its end.</summary>
    private readonly Dictionary<int, int> _watched = [];
    private bool _isWanted, _isPlayer;
    private int _asked;

    protected override void OnStarted()
    {
        if (_isWanted || Net.playerInfo.netPlayerInfo is not { } player) return;
        _isPlayer = true;
        ShowHero(player.StandbyChara, player.MainWeaponID, Own);
    }

    /// <summary>A hero in the look that is worn, or in another one.</summary>
    public void Show(int hero, int weapon, int look = Own)
    {
        _isPlayer = false;
        ShowHero(hero, weapon, look);
    }

    private void ShowHero(int hero, int weapon, int look)
    {
        if (Tables.GetCharacterTable(hero) is not { } row) return;
        WEAPON_TABLE? held = Tables.GetWeaponTable(weapon);
        SKIN_TABLE? skin = Data.SKIN_TABLE_DICT.GetValueOrDefault(look == Own ? Net.dicCharacter.GetValueOrDefault(hero)?.netInfo?.Skin ?? 0 : look);
        Film((hero, weapon, skin?.n_ID), (preview, image) => preview.AssignNewRender(row, held, skin, 0, height, distance, image, 0));
    }

    public void ShowWeapon(int weapon)
    {
        // A little above the middle: below it stand name and ledge.
        if (Tables.GetWeaponTable(weapon) is { } row) Film(weapon, (preview, image) => preview.AssignNewWeaponRender(row, 0, distance * 0.03f, distance, image, 0));
    }

    public void ShowFoe(string model) => Film(model, (preview, image) => preview.AssignNewEnemyRender(model, 0, height, distance, image, 0));

    /// <summary>Stops filming while another page covers it.</summary>
    public void SetActive(bool on)
    {
        if (Exists(_preview)) _preview!.SetCameraActive(on);
    }

    /// <summary>Its place has another size now.</summary>
    internal void Refit()
    {
        if (Exists(_preview)) _preview!.Refit();
    }

    /// <summary>The introduction that is on show, once its hero is there.</summary>
    internal DebutEvents? Debut => Exists(_preview) ? _preview!.SceneObject.GetBelow<DebutEvents>() : null;

    /// <summary>Begins anew with whoever is on show.</summary>
    internal void Again()
    {
        if (_shown is not { } what) return;
        _shown = null;
        Film(what, _film!);
    }

    private void Film(object what, Action<RenderTextureObj, RawImage> show)
    {
        if (what.Equals(_shown)) return;
        (_isWanted, _shown, _film) = (true, what, show);
        int asked = ++_asked;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("prefab/RenderTextureObj", "RenderTextureObj", template =>
        {
            if (!Exists(this) || asked != _asked) return;
            Forget();
            _preview = template?.Copy().Get<RenderTextureObj>();
            if (_preview is null) return;
            _preview.Transform.Position = _preview.Transform.Position with { X = FreePlace() };
            (_preview.Act, _preview.FollowsPlayer, _preview.Watched) = (act, _isPlayer, _watched);
            // It goes with its page, not with the scene: some pages outlast the guild's square.
            _preview.SceneObject.KeepAcrossScenes();
            show(_preview, SceneObject.Get<RawImage>()!);
            Turner?.SetModelTransform(_preview.RenderPosition);
        });
    }

    /// <summary>All previews are filmed in one layer: they stand so far apart that none sees another.</summary>
    private float FreePlace()
    {
        const float Apart = 100;
        float[] taken = [.. Scenes.FindAll<RenderTextureObj>().Where(other => other != _preview).Select(other => other.Transform.Position.X)];
        float place = 0;
        while (taken.Contains(place)) place += Apart;
        return place;
    }

    protected override void OnRemoved() => Forget();

    private void Forget()
    {
        if (Exists(_preview)) Remove(_preview!.SceneObject);
        _preview = null;
    }
}
