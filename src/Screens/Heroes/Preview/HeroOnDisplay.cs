using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>Puts heroes on display: standing with their weapon, or showing off. The home scene and all previews use it.</summary>
internal static class HeroOnDisplay
{
    private const int HeightSize = 3;
    /// <summary>The width of the shadow below whoever is on display.</summary>
    public const float Shadow = 1.4f;
    /// <summary>The line of his voice with which a hero also begins a stage.</summary>
    private const int Greeting = 3;
    private static readonly int Loop = NameHash.Of("2");

    private static AssetsBundleManager Assets => AssetsBundleManager.Instance;
    private static AssetBundleScriptableObject Places => AssetBundleScriptableObject.Instance;

    /// <summary>Fetches a model; nothing comes when nobody made it.</summary>
    public static void Load(string model, bool shortForm, Action<SceneObject?> loaded) =>
        Assets.GetAssetAndAsyncLoad(Places.m_modelCharacter + model, model + (shortForm ? "_U_S.prefab" : "_U.prefab"), loaded);

    /// <summary>Takes away what stands there.</summary>
    public static void Clear(Transform place)
    {
        for (int i = place.ChildCount - 1; i >= 0; i--)
        {
            place.Child(i).SceneObject.IsOn = false;
            EngineObject.Remove(place.Child(i).SceneObject);
        }
    }

    /// <summary>Gives a hero the size and height that the tables name for displays.</summary>
    public static void Fit(SceneObject model, CHARACTER_TABLE hero)
    {
        float[] sizes = Sizes(hero);
        model.Transform.LocalScale = new(hero.f_MODELSIZE);
        model.Transform.LocalPosition = new(0, sizes.Length > HeightSize ? sizes[HeightSize] : 0, 0);
    }

    private static float[] Sizes(CHARACTER_TABLE hero) => Tables.GetCharacterTableExtraSize(hero.s_ModelExtraSize);

    /// <summary>Lets a model stand with a weapon, and blink. Calls back when the weapon is in its hand.</summary>
    public static void StandBy(SceneObject model, CHARACTER_TABLE hero, string body, int weapon, Callback? ready)
    {
        var animator = model.GetOrAdd<Animator>();
        model.GetOrAdd<CharacterAnimationRandWink>().Setup(animator);
        Dress(model);
        var standBy = model.GetOrAdd<CharacterAnimatorStandBy>();
        standBy.Init(hero.s_MODEL, body, Controller("empty"), animator, hero.n_WEAPON_MOTION, Sizes(hero));
        standBy.UpdateWeapon(weapon, true, ready);
    }

    /// <summary>
    /// Lets a hero introduce itself, with a weapon floating beside it or without one, or cheer. <paramref name="place"/> makes the model once all is there.
    /// </summary>
    public static void ShowOff(CHARACTER_TABLE hero, string debutModel, string body, WEAPON_TABLE? weapon, bool fromLoop, Func<SceneObject?> place,
        Action? ready = null, bool cheers = false, bool isSecond = false)
    {
        string[] clips = VarnoAnimationHelper.GetUniqueDebutName(debutModel, out string debuts);
        if (cheers) clips = ["cheer_start", "cheer_loop"];
        else if (isSecond) clips[0] = clips[0].Replace("_start", "_egg_start", StringComparison.Ordinal);
        string weapons = Places.m_newmodel_weapon + weapon?.s_MODEL;
        Assets.LoadAssets(weapon is null ? [debuts] : [debuts, weapons], () =>
        {
            if (place() is not { } model) return;
            AnimatorController usual = Controller("empty2");
            var animator = model.GetOrAdd<Animator>();
            model.GetOrAdd<DebutEvents>().Setup(hero, animator, hasSecret: !cheers && !fromLoop);
            animator.Controller = VarnoAnimationHelper.OverrideRuntimeAnimClip(usual, debuts, clips);
            model.GetOrAdd<CharacterAnimationRandWink>().Setup(animator);
            Dress(model);
            if (fromLoop) animator.Play(Loop);
            if (cheers) AudioManager.Instance.Play(AudioLib.GetVoice(hero), Greeting);
            if (weapon is not null)
            {
                var standBy = model.GetOrAdd<CharacterAnimatorStandBy>();
                standBy.IsSpecialPos = true;
                standBy.Init(hero.s_MODEL, body, usual, animator, hero.n_WEAPON_MOTION, Sizes(hero));
                standBy.SetWeapon(Assets.GetAssetSync<SceneObject>(weapons, weapon.s_MODEL + "_U.prefab"), weapon);
            }
            ready?.Invoke();
        });
    }

    /// <summary>Whoever has several looks wears any of them. A single one is for a moment of a motion.</summary>
    private static void Dress(SceneObject model)
    {
        if (model.Get<Figure>() is { Looks.Length: > 1 and var looks }) model.GetOrAdd<CharacterMaterial>().Wear(LooseRandom.Range(-1, looks));
    }

    /// <summary>The states of displays come with the program.</summary>
    private static AnimatorController Controller(string name) => Assets.GetAssetSync<AnimatorController>("model/animator/empty", name) ?? new AnimatorController { Name = name };
}
