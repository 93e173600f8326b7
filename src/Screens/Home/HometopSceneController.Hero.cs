using Varno.Screens.Heroes;

namespace Varno.Screens.Home;

/// <summary>The hero who leads stands before the moon, in the skin and with the weapon that the player chose.</summary>
public sealed partial class HometopSceneController
{
    private const float CameraTime = 0.2f;
    /// <summary>By body: how high the model stands, and the camera. Bodies that aren't listed are of middle size.</summary>
    private static readonly Dictionary<string, (float Model, float Camera)> Heights = new()
    {
        ["ORU_RIGAvatar"] = (0.36f, 1.28f), ["MSU_RIGAvatar"] = (0.49f, 1.44f), ["MLU_RIGAvatar"] = (0.60f, 1.69f), ["MMK_RIGAvatar"] = (0.36f, 0.85f),
        ["FLU_RIGAvatar"] = (0.41f, 1.35f), ["FSU_RIGAvatar"] = (0.25f, 1.35f),
    };
    private static readonly (float Model, float Camera) Middle = (0.34f, 1.30f);
    private const float Tallest = 2, Smallest = 0.82f;
    private const string Crouching = "MMK_RIGAvatar";
    private const float CrouchingAtFestivals = 1.2f;

    private string modelName = "";

    private void ShowStandbyHero()
    {
        if (Net.playerInfo.netPlayerInfo is not { } player || Tables.GetCharacterTable(player.StandbyChara) is not { } hero) return;
        int skin = Net.dicCharacter.GetValueOrDefault(player.StandbyChara)?.netInfo?.Skin ?? 0;
        UpdateCharacter(hero, Tables.GetWeaponTable(player.MainWeaponID), Data.SKIN_TABLE_DICT.GetValueOrDefault(skin));
    }

    /// <summary>Shows a hero, unless it stands there already.</summary>
    public void UpdateCharacter(CHARACTER_TABLE character, WEAPON_TABLE? equipWeapon, SKIN_TABLE? skinTable)
    {
        string wanted = skinTable?.s_MODEL ?? character.s_MODEL;
        if (wanted == modelName) return;
        modelName = wanted;
        bool showsOff = character.n_SPECIAL_SHOWPOSE > 0;
        HeroOnDisplay.Load(wanted, showsOff, template =>
        {
            // Without a weapon the one before stays. Of two requests the later one counts, whichever arrives first.
            if (template is null || equipWeapon is null || wanted != modelName || !Exists(this)) return;
            if (showsOff) HeroOnDisplay.ShowOff(character, wanted, character.s_ANIMATOR, equipWeapon, true, () => Place(template, character));
            else HeroOnDisplay.StandBy(Place(template), character, character.s_ANIMATOR, equipWeapon.n_ID, null);
        });
    }

    private SceneObject Place(SceneObject template, CHARACTER_TABLE? sized = null)
    {
        HeroOnDisplay.Clear(CharacterPos);
        SceneObject model = template.Copy(CharacterPos);
        if (sized is not null) HeroOnDisplay.Fit(model, sized);
        // Whoever has a tower on the head is filmed from a little further away, or the top bar would lie before the face.
        float top = model.GetAllBelow<SkinnedRenderer>(includeOff: true).Where(part => part.SceneObject.IsOn).Select(part => part.Bounds.Center.Y + part.Bounds.Size.Y / 2)
            .DefaultIfEmpty().Max() - model.Transform.Position.Y;
        if (top > Tallest) model.Transform.LocalScale *= MathF.Max(Smallest, Tallest / top);
        if (model.Get<Figure>() is { } figure)
        {
            figure.ShadowWidth = HeroOnDisplay.Shadow;
            SetCameraHeightAndCharacterOffset(figure.Body);
        }
        return model;
    }

    public void SetCameraHeightAndCharacterOffset(string useAnimator)
    {
        (float model, float camera) = Heights.GetValueOrDefault(useAnimator, Middle);
        if (useAnimator == Crouching && useBg != PATH_BG_BASE) camera = CrouchingAtFestivals;
        CharacterPos.LocalPosition = new(0, model, 0);
        Transform eye = characterCamera.Transform;
        if (eye.Position.Y == camera) return;
        Tweens.CancelOwner(characterCamera);
        Tweens.Value(characterCamera, eye.LocalPosition.Y, camera, CameraTime, y => eye.LocalPosition = eye.LocalPosition with { Y = y });
    }
}
