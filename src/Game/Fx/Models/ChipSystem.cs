namespace Varno.Game;

/// <summary>Lets a fighter glow while a chip is at work: light over body and weapon, sparks off their surfaces, and a burst when it sets in.</summary>
public sealed class ChipSystem : Component
{
    private const string materialName = "MeshEffect", Burst = "Fx_ChipActive", Sparks = "psobject";
    private const int BurstsReady = 3;
    private const float BesideTemplate = 0.8f;

    /// <summary>How the names of the parts begin that throw sparks. The light lies over all of them, capes and skirts as well.</summary>
    [TemplateField] public string[] arrayAddBodyName = ["BodyM", "HandM", "Bip", "Head"];
    [TemplateField] public Material? mMaterial;
    [TemplateField] public bool isSetColor = true, FitWeapon = true, PsobjectAddOnce;
    [TemplateField] public Color ActiveColor = Color.White, MeshActiveColor = Color.White;
    [TemplateField] public Vector3 ActivePosition = Vector3.UnitY;

    public bool isActive;

    private readonly List<SkinnedRenderer> body = [], weaponMeshes = [];
    private readonly Dictionary<Renderer, Material[]> skinnedMaterials = [];
    private readonly List<ParticleSystem> ps_list = [];
    private SceneObject? sec_psobject;

    private static bool IsOff => Save.Setting.scrEffect == 0;

    protected override void OnStarted() => FxManager.Instance.PreloadFx(Burst, BurstsReady);

    public void SetWeaponMesh(IReadOnlyList<CharacterMaterial?>? materials)
    {
        if (isActive) weaponMeshes.ForEach(TakeOff);
        weaponMeshes.Clear();
        if (FitWeapon && materials is not null)
            foreach (CharacterMaterial? m in materials)
                if (Exists(m)) weaponMeshes.AddRange(m.GetRenderer().OfType<SkinnedRenderer>());
        weaponMeshes.ForEach(Prepare);
        if (isActive) weaponMeshes.ForEach(PutOn);
        Init();
    }

    /// <summary>Finds the meshes of the body, once.</summary>
    public void Init()
    {
        if (body.Count > 0) return;
        sec_psobject = Transform.FindDeep(Sparks, contains: true)?.SceneObject;
        foreach (CharacterMaterial m in Transform.Parent?.SceneObject.GetAll<CharacterMaterial>() ?? [])
            foreach (Renderer r in m.GetRenderer())
                if (r is SkinnedRenderer mesh) body.Add(mesh);
        body.ForEach(Prepare);
        int sparkling = 0;
        foreach (SkinnedRenderer mesh in body)
            if (Array.Exists(arrayAddBodyName, n => mesh.SceneObject.Name.StartsWith(n, StringComparison.Ordinal))) AddSparks(mesh, sparkling++);
    }

    private void Prepare(SkinnedRenderer mesh) => skinnedMaterials[mesh] = [.. mesh.SharedMaterials.Where(m => !m.Name.Contains(materialName, StringComparison.Ordinal))];

    private void AddSparks(SkinnedRenderer mesh, int index)
    {
        if (sec_psobject is null || index > 0 && PsobjectAddOnce) return;
        SceneObject sparks = sec_psobject;
        if (index > 0)
        {
            sparks = sparks.Copy(Transform);
            sparks.Transform.LocalPosition += new Vector3(index % 2 == 0 ? BesideTemplate : -BesideTemplate, 0, 0);
        }
        foreach (ParticleSystem s in sparks.GetAllBelow<ParticleSystem>())
        {
            s.PlayOnShow = false;
            s.Stop(how: ParticleStop.EmittingAndClear);
            s.Shape.Source = mesh;
            ps_list.Add(s);
        }
    }

    /// <summary>Switches it on or off; without the burst if asked to.</summary>
    public void ActiveChipSkill(bool value, bool ignoreChipActive = false)
    {
        // Whoever turns screen effects off during a battle must not keep the glow for ever.
        bool glows = !IsOff || isActive && !value;
        if (glows)
        {
            if (value == isActive)
            {
                // The weapon may have been away meanwhile.
                if (value) weaponMeshes.ForEach(PutOn);
                return;
            }
            isActive = value;
        }
        if (value)
        {
            Transform.LocalPosition = ActivePosition;
            if (!ignoreChipActive) FxManager.Instance.Play(Burst, Transform, Quaternion.Identity, ActiveColor);
        }
        if (!glows) return;
        body.ForEach(value ? PutOn : TakeOff);
        weaponMeshes.ForEach(value ? PutOn : TakeOff);
        if (value) PlayAllPS();
        else StopAllPS();
    }

    public void CloseWeaponEffectOnly()
    {
        if (FitWeapon && isActive) weaponMeshes.ForEach(TakeOff);
    }

    private void PutOn(SkinnedRenderer mesh)
    {
        if (!Exists(mesh)) return;
        mMaterial ??= Shaders.Create(materialName);
        if (isSetColor) mMaterial.Set(VarnoMaterialProperty.i_TintColor, MeshActiveColor);
        mesh.SharedMaterials = [.. skinnedMaterials[mesh], mMaterial];
    }

    private void TakeOff(SkinnedRenderer mesh)
    {
        if (Exists(mesh)) mesh.SharedMaterials = skinnedMaterials[mesh];
    }

    public void PlayAllPS() => ps_list.ForEach(static s => s.Play());
    public void StopAllPS() => ps_list.ForEach(static s => s.Stop());
}
