using Varno.Game.Weapons;

namespace Varno.Battle;

/// <summary>Puts a hero's figure together: body, weapons in both hands, dust and fire, and the class that only he has. He stays switched off.</summary>
internal readonly struct HeroBody(PlayerBuilder.PlayerBuildParam request, Vector3 place)
{
    private const string Motions = "NewEmptyController";

    private static AssetBundleScriptableObject Paths => AssetBundleScriptableObject.Instance;

    public VarnoCharacter Make(Type type)
    {
        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[request.CharacterID];
        float[] sizes = VarnoTableHelper.Instance.GetCharacterTableExtraSize(row.s_ModelExtraSize);
        SceneObject body = Template("prefab/player", "player").Copy();
        body.IsOn = false;
        body.Transform.Position = place;
        string name = Data.SKIN_TABLE_DICT.TryGetValue(request.CharacterSkinID, out SKIN_TABLE? skin) ? skin.s_MODEL : row.s_MODEL;
        SceneObject model = Template(Paths.m_modelCharacter + name, name + "_G.prefab").Copy(body.Transform);
        model.Name = "model";
        (model.Transform.LocalPosition, model.Transform.LocalEuler) = (default, new(0, 90, 0));
        model.Add<GroundShadow>();
        for (int i = 0; i < 2; i++)
        {
            Hold(model, i == 0 ? row.n_INIT_WEAPON1 : row.n_INIT_WEAPON2, "SkillWeapon" + i, sizes[0]);
            Hold(model, request.WeaponList[i], "NormalWeapon" + i, sizes[0]);
        }
        var hero = (VarnoCharacter)body.Add(type);
        hero.CharacterID = request.CharacterID;
        if (sizes.Length > 1) hero.Motion.BodyHeight = sizes[1];
        if (sizes.Length > 2) body.GetOrAdd<AnimatorBase>()._defaultModelshiftY = sizes[2];
        hero.Looks.IsClassic = row.s_ANIMATOR.Contains("classic", StringComparison.Ordinal);
        if (CharacterControlFactory.GetCharacterControlType(request.CharacterID) is { } own) hero.CreateCharacterControl(own);
        hero.Sounds.SoundSource.Initial(hero.IsLocalPlayer ? VarnoSSType.PLAYER : VarnoSSType.PVP1);
        model.GetOrAdd<Animator>().Controller = MotionsOf(row, hero.Control);
        if (hero.Control is { } himself) hero.Looks.TakeOwn(himself.GetType().Name.ToLowerInvariant());
        Dress(hero.Looks, model.Transform);
        return hero;
    }

    private static SceneObject Template(string bundle, string asset) =>
        AssetsBundleManager.Instance.GetAssetSync<SceneObject>(bundle, asset) ?? throw new InvalidDataException($"there is no {asset} in {bundle}");

    /// <summary>A weapon with all its parts; of two guns the second goes to the other hand.</summary>
    private static void Hold(SceneObject model, int id, string name, float size)
    {
        int part = 0;
        for (WEAPON_TABLE? row = Data.WEAPON_TABLE_DICT.GetValueOrDefault(id); row is not null && part < 10; row = Next(row))
        {
            SceneObject weapon = Template(Paths.m_newmodel_weapon + row.s_MODEL, row.s_MODEL + "_G.prefab").Copy(model.Transform);
            weapon.Name = name;
            if (weapon.Get<Figure>() is { } figure) figure.ShadowWidth = 0;
            // Unseen until it is taken in hand.
            weapon.GetOrAdd<CharacterMaterial>().DefaultDissolveValue = 1;
            WeaponPlaces.SetWeaponParent(weapon.Transform, (WeaponType)row.n_TYPE, model.Transform, part);
            weapon.Transform.LocalScale = new(size);
            part++;
        }

        // Twins are two of a kind, unless the table names another one.
        WEAPON_TABLE? Next(WEAPON_TABLE row) => Data.WEAPON_TABLE_DICT.GetValueOrDefault(row.n_SUB_LINK) ?? (part < WeaponPlaces.CountOf((WeaponType)row.n_TYPE) ? row : null);
    }

    /// <summary>The common motions, with the hero's own in their places.</summary>
    private static OverrideController MotionsOf(CHARACTER_TABLE row, CharacterControlBase? own)
    {
        string bundle = "model/animation/character/" + row.s_MODEL, hero = row.s_MODEL.Replace("_000", "", StringComparison.Ordinal);
        var motions = new OverrideController(ModelLibrary.Controller(Motions)!);
        foreach (string pose in Enum.GetNames<HumanBase.UniqueBattlePose>()) Set(pose, hero + "_" + pose);
        if (own is null) return motions;
        Number("skillclip", own.GetCharacterDependAnimations());
        Number("bskillclip", [.. own.GetCharacterDependAnimationsBlendTree().SelectMany(three => three)]);
        return motions;

        void Number(string place, string[] clips)
        {
            for (int i = 0; i < clips.Length; i++) Set(place + i, clips[i]);
        }

        void Set(string place, string clip)
        {
            if (AssetsBundleManager.Instance.GetAssetSync<AnimationClip>(bundle, clip) is { } found) motions[place] = found;
        }
    }

    private static void Dress(HeroLooks looks, Transform model)
    {
        (looks.DustParticleSystem, looks.HoverParticleSystem) = (Effect("DravikDust", "Footsteps"), Effect("FX_HOVER", "Footsteps"));
        looks.SpeedLineParticleSystem = Effect("fx_dash_speedline", null);
        looks.DashParticleSystem = Effect(looks.DashFx, "Footsteps");

        ParticleSystem? Effect(string name, string? at)
        {
            if (EffectLibrary.Build(name) is not { } effect) return null;
            SceneObject made = effect.Copy(at is null ? model : model.FindDeep(at) ?? model);
            ParticleSystem? particles = made.GetBelow<ParticleSystem>(includeOff: true);
            particles?.Stop();
            return particles;
        }
    }
}
