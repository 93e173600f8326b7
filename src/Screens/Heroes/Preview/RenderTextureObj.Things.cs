namespace Varno.Screens.Heroes;

/// <summary>Weapons and foes in a preview.</summary>
public sealed partial class RenderTextureObj
{
    private const float TurnSpeed = 45, FoeHeight = 1.5f, FoeWidth = 1.7f;
    /// <summary>How much of a picture a weapon takes.</summary>
    private const float WeaponPart = 0.52f;

    // What turns, about which of its own points, and about which axis of the world.
    private (Transform Model, Vector3 Pivot, Vector3 Axis)? _turning;

    protected override void OnFrame()
    {
        if (_window != (Screen.Width, Screen.Height)) Refit();
        if (_turning is { } t && Exists(t.Model)) t.Model.TurnAbout(t.Model.ToWorld(t.Pivot), t.Axis, TurnSpeed * GameTime.Delta);
    }

    /// <summary>Shows the foe of another chip.</summary>
    public void UpdateModelName(string name)
    {
        if (renderType != RenderType.Enemy || name == modelName) return;
        modelName = name;
        HeroOnDisplay.Clear(RenderPosition);
        Assets.GetAssetAndAsyncLoad(AssetBundleScriptableObject.Instance.m_prefabEnemy + name, name, Loading<SceneObject>(template =>
        {
            if (name != modelName) return;
            if (template is null) Log.Error("there is no model " + name);
            else
            {
                SceneObject model = template.Copy(RenderPosition);
                // It is measured as it rests.
                (model.GetBelow<Animator>() ?? model.Add<Animator>()).Play("idle_loop");
                string? pivot = Data.DISC_TABLE_DICT.Values.FirstOrDefault(chip => chip.s_MODEL == name)?.s_PIVOT;
                if (pivot.IsNullString()) Fit(model);
                else
                {
                    float[] at = Numbers(pivot, 7);
                    (model.Transform.LocalPosition, model.Transform.LocalEuler) = (new(at[0], at[1], at[2]), new(at[3], at[4], at[5]));
                    model.Transform.LocalScale = new(at[6] == 0 ? 1 : at[6]);
                }
                Material(model).AppearX();
            }
            bModelLoaded = true;
            SetCameraActive(isCanvasActive);
        }));
    }

    /// <summary>Small foes and wardens alike fill the place of a hero, whose feet stand where the preview begins.</summary>
    private void Fit(SceneObject model)
    {
        (Vector3 min, Vector3 max) = Extent(model);
        Vector3 size = max - min;
        if (size.X <= 0 || size.Y <= 0) return;
        Transform t = model.Transform;
        Vector3 foot = RenderPosition.ToLocal(new Vector3((min.X + max.X) / 2, min.Y, t.Position.Z));
        float scale = Math.Min(FoeHeight / size.Y, FoeWidth / size.X);
        (t.LocalPosition, t.LocalScale) = ((t.LocalPosition - foot) * scale, t.LocalScale * scale);
    }

    private void UpdateWeapon(WEAPON_TABLE weapon)
    {
        if (renderType != RenderType.WEAPON || weapon.s_MODEL == modelName) return;
        modelName = weapon.s_MODEL;
        Block();
        HeroOnDisplay.Clear(RenderPosition);
        Assets.GetAssetAndAsyncLoad(AssetBundleScriptableObject.Instance.m_newmodel_weapon + modelName, modelName + "_U.prefab", Loading<SceneObject>(template =>
        {
            if (weapon.s_MODEL != modelName) return;
            if (template is null) Log.Error("there is no weapon " + weapon.s_MODEL);
            else PutOnTurntable(template, weapon);
            SetLoaded();
        }));
    }

    private void PutOnTurntable(SceneObject template, WEAPON_TABLE weapon)
    {
        var table = new SceneObject("RotateObj");
        table.Transform.SetParent(RenderPosition, false);
        SceneObject model = template.Copy(table.Transform);
        if (model.Get<Figure>() is { } figure) figure.ShadowWidth = 0;
        Transform t = model.Transform;
        bool isPlaced = !weapon.s_WEAPON_PIVOT.IsNullString();
        t.LocalEuler = new(0, 0, 125);                      // as on its card: at a slant, muzzle or point up
        if (isPlaced)
        {
            float[] at = Numbers(weapon.s_WEAPON_PIVOT, 5);
            table.Transform.LocalPosition = new(0, 0, at[3]);
            t.LocalPosition = new(at[0], at[1], at[2]);
            _turning = (table.Transform, Vector3.Zero, Vector3.UnitY);
        }
        else _turning = (t, Center(model), t.Up);
        if (t.FindDeep("efx") is { } light) light.SceneObject.IsOn = true;
        Material(model).Appear();
    }

    private static CharacterMaterial Material(SceneObject model)
    {
        CharacterMaterial look = model.GetOrAdd<CharacterMaterial>();
        look.SetBaseRenderForUI();
        return look;
    }

    /// <summary>Brings the middle of all its parts into the middle of the picture, as large as it may be without being cut at any turn. Returns that middle.</summary>
    private Vector3 Center(SceneObject model)
    {
        (Vector3 min, Vector3 max) = Extent(model);
        Vector3 size = max - min;
        Transform t = model.Transform;
        Vector3 middle = t.ToLocal((min + max) / 2);
        float view = 2 * MathF.Tan(fixedFov * MathF.PI / 360) * RenderPosition.LocalPosition.Z * WeaponPart, wide = MathF.Max(size.X, size.Z);
        if (size.Y > 0 && wide > 0 && tRenderTexture is { } picture) t.LocalScale *= Math.Min(view / size.Y, view * picture.Width / picture.Height / wide);
        t.Position += RenderPosition.Position - t.ToWorld(middle);
        return middle;
    }

    private static (Vector3 Min, Vector3 Max) Extent(SceneObject model)
    {
        Renderer[] parts = model.GetAllBelow<Renderer>();
        if (parts.Length == 0) return (model.Transform.Position, model.Transform.Position);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (Renderer part in parts)
            (min, max) = (Vector3.Min(min, part.Bounds.Center - part.Bounds.Size / 2), Vector3.Max(max, part.Bounds.Center + part.Bounds.Size / 2));
        return (min, max);
    }

    /// <summary>The numbers of a placement; what is missing or can't be read is 0.</summary>
    private static float[] Numbers(string? text, int count)
    {
        var numbers = new float[count];
        string[] words = text?.Split(',') ?? [];
        for (int i = 0; i < count && i < words.Length; i++)
            _ = float.TryParse(words[i], System.Globalization.NumberStyles.Float, System.Globalization.CultureInfo.InvariantCulture, out numbers[i]);
        return numbers;
    }
}
