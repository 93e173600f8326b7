namespace Varno.Battle;

/// <summary>How a hero takes shape in his beam, lands, and shows who he is before his player takes over.</summary>
public sealed class Arrival(VarnoCharacter hero)
{
    /// <summary>The part of the motion in which he takes shape, and how much he glows until then.</summary>
    private const float TakesShape = 0.3f, Glow = 4;
    /// <summary>His beam shines for so many seconds before he is there.</summary>
    private const float BeamFirst = 0.3f;

    private readonly List<Renderer> _hidden = [];
    private bool _hasShape, _hasLanded;
    private SceneObject? _guise;

    /// <summary>His player sees his health only when he is there.</summary>
    internal bool HidesBar;
    /// <summary>He lands without a word.</summary>
    internal bool IsSilent;
    /// <summary>The model as which he comes, and the part of the motion in which he shows himself.</summary>
    internal (string Model, float Until)? Guise;

    /// <summary>The beam in which he comes.</summary>
    internal IEnumerator<Wait?> Shine(Vector3 at)
    {
        FxBase? beam = FxManager.Instance.PlayReturn<FxBase>(hero.Looks.TeleportInFx, at, Quaternion.Identity);
        hero.Sounds.SoundSource.UpdateDistanceCall();
        hero.Sounds.PlayCharaSE(CharaSE.TELEPORTIN);
        for (float shown = 0; beam is not null && shown < BeamFirst; shown += StageUpdate.Passed) yield return CoroutineDefine._waitForEndOfFrame;
    }

    internal void Begin()
    {
        if (hero.CharacterData is { n_WEAPON_IN: not -1 and var skill }) hero.Meshes.EnableWeaponMesh(hero.PlayerSkills[skill], null);
        if (Guise is var (model, _)) PutOn(model);
        LetGlow(true);
        ShowWorn(false);
    }

    /// <summary>With whatever he holds.</summary>
    private void LetGlow(bool on)
    {
        Show(hero.CharacterMaterials);
        Show(_guise?.Get<CharacterMaterial>());
        hero.Meshes.ForEachInHand(Show);

        void Show(CharacterMaterial? look)
        {
            if (on) look?.UpdateMask(0, Glow);
            else look?.RecoverOriginalMaskSetting();
        }
    }

    /// <summary>A figure of light doesn't smoke or sparkle.</summary>
    private void ShowWorn(bool on)
    {
        if (hero.CharacterMaterials?.EffectOBJ is { } worn) worn.SceneObject.IsOn = on;
    }

    /// <summary>One tick of it.</summary>
    internal void GoOn()
    {
        if (hero.CurrentFrame > TakesShape) TakeShape();
        if (Guise is var (_, until) && hero.CurrentFrame > until) TakeOff();
        if (HidesBar && hero.IsLocalPlayer) hero.objInfoBar?.Appear(false);
        // Whoever wants to run or fight needn't watch the rest.
        if (_hasLanded && hero.IsEager)
        {
            hero.Arrive();
            return;
        }
        if (_hasLanded || UIManager.Instance.IsLoading || !hero.Motion.Stands) return;
        _hasLanded = true;
        if (hero.Looks.ArrivalFx.Length > 0) FxManager.Instance.Play(hero.Looks.ArrivalFx, hero.Transform.Position, HeroLooks.Facing(hero));
        if (!hero.IsLocalPlayer) return;
        if (!IsSilent) hero.Hooks.PlayVoiceCB(Voice.START1);
        hero.Hooks.PlayCharaSeCB(CharaSE.CHAKUCHI);
        if (hero.Sounds.TeleportParam is { CueName: { } cue }) hero.PlaySE(hero.Sounds.SkillSEID, cue);
    }

    private void TakeShape()
    {
        if (_hasShape) return;
        _hasShape = true;
        ShowWorn(true);
        LetGlow(false);
        FxManager.Instance.Play(hero.Looks.ShapeFx, hero.Transform, Quaternion.Identity);
    }

    /// <summary>He is there: the player takes over.</summary>
    internal void End()
    {
        TakeOff();
        TakeShape();
        if (hero.CharacterData is { n_WEAPON_IN: not -1 and var skill }) hero.Meshes.DisableWeaponMesh(hero.PlayerSkills[skill]);
        hero.Meshes.EnableCurrentWeapon();
        if (HidesBar) hero.objInfoBar?.Appear(true);
    }

    /// <summary>Somebody else's model does in his place what he does.</summary>
    private void PutOn(string model)
    {
        AssetBundleScriptableObject paths = AssetBundleScriptableObject.Instance;
        if (hero.Animator.ModelTransform is not { } own || AssetsBundleManager.Instance.GetAssetSync<SceneObject>(paths.m_modelCharacter + model, model + "_G.prefab") is not { } other) return;
        foreach (Renderer part in own.SceneObject.GetAllBelow<Renderer>())
            if (part.ComponentEnabled)
            {
                part.ComponentEnabled = false;
                _hidden.Add(part);
            }
        _guise = other.Copy(own);
        (_guise.Transform.LocalPosition, _guise.Transform.LocalRotation) = (default, Quaternion.Identity);
        if (_guise.Get<Figure>() is { } figure) figure.ShadowWidth = 0;
        Animator motions = _guise.GetOrAdd<Animator>();
        motions.Controller = hero.Animator.animator.Controller;
        motions.Play(HumanBase.StateOf(HumanBase.AnimateId.ANI_TELEPORT_IN_POSE));
    }

    private void TakeOff()
    {
        if (_guise is null) return;
        EngineObject.Remove(_guise);
        _guise = null;
        foreach (Renderer part in _hidden) part.ComponentEnabled = true;
        _hidden.Clear();
    }
}
