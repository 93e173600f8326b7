using Varno.Screens.Heroes;

namespace Varno.Screens.Stages;

/// <summary>The picture of a hero with a weapon in hand, in a figure's place; without further word the player's own.</summary>
public sealed class LeaderFigure : Component
{
    /// <summary>How far away the hero stands, and how high.</summary>
    [TemplateField] public float distance = 4.4f, height = -0.6f;

    /// <summary>Where the player turns the figure, if anywhere.</summary>
    public ModelRotateDrag? Turner { get; set; }

    private RenderTextureObj? _preview;
    private bool _isWanted;

    protected override void OnStarted()
    {
        if (_isWanted || Net.playerInfo.netPlayerInfo is not { } player) return;
        Show(player.StandbyChara, player.MainWeaponID);
    }

    public void Show(int hero, int weapon)
    {
        _isWanted = true;
        if (Tables.GetCharacterTable(hero) is not { } row) return;
        WEAPON_TABLE? held = Tables.GetWeaponTable(weapon);
        SKIN_TABLE? skin = Data.SKIN_TABLE_DICT.GetValueOrDefault(Net.dicCharacter.GetValueOrDefault(hero)?.netInfo?.Skin ?? 0);
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("prefab/RenderTextureObj", "RenderTextureObj", template =>
        {
            if (!Exists(this)) return;
            Forget();
            _preview = template?.Copy().Get<RenderTextureObj>();
            _preview?.AssignNewRender(row, held, skin, 0, height, distance, SceneObject.Get<RawImage>()!, 0);
            if (_preview is not null) Turner?.SetModelTransform(_preview.RenderPosition);
        });
    }

    protected override void OnRemoved() => Forget();

    private void Forget()
    {
        if (Exists(_preview)) Remove(_preview!.SceneObject);
        _preview = null;
    }
}
