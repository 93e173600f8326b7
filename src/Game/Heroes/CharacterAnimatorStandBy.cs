using Varno.Game.Weapons;

namespace Varno.Game.Heroes;

/// <summary>A hero on display: holds the equipped weapon and stands in one of three poses that fit it. A tap brings the next one.</summary>
public class CharacterAnimatorStandBy : Component
{
    private const int Poses = 3, FullEffects = 2;
    private const float DissolveTime = 0.3f;
    /// <summary>Out of sight while weapon and motions arrive.</summary>
    private static readonly Vector3 Parked = new(10000, 10000, 0);
    private static readonly int Equip = NameHash.Of("fEquip");
    private static readonly string[] LeftHands = ["L_HandMesh", "HandMesh_L"];

    private AnimatorController _controller = null!;
    private Animator _animator = null!;
    /// <summary>Two, if there is one for each hand.</summary>
    private readonly List<SceneObject> _weapons = [];
    private string _model = "", _body = "", _shown = "";
    private string[] _clips = new string[Poses];
    private float[] _sizes = [];
    private int _pose = -1, _asked, _held;
    private Vector3? _home;

    /// <summary>Takes each new main weapon of the player into the hand.</summary>
    public bool FollowsPlayer { get; set; } = true;

    /// <summary>Shows off: the weapon floats beside the hero, and taps change nothing.</summary>
    public bool IsSpecialPos { get; set; }

    public void Init(string modelName, string animatorName, AnimatorController controller, Animator animator, int id, float[] extraSize) =>
        (_model, _body, _controller, _animator, _pose, _sizes) = (modelName, animatorName, controller, animator, id, extraSize);

    protected override void OnEnabled()
    {
        this.Hear<int>(EventManager.ID.UPDATE_RENDER_WEAPON, weapon =>
        {
            if (FollowsPlayer) UpdateWeapon(weapon);
        });
        this.Hear(EventManager.ID.UI_CHARACTER_POS, ChangeCharacterPos);
        // While a page covered the hero, the player may have taken another weapon.
        if (FollowsPlayer && _held != 0 && Net.playerInfo.netPlayerInfo is { } player && player.MainWeaponID != _held) UpdateWeapon(player.MainWeaponID);
    }

    public void UpdateWeapon(int weaponId) => UpdateWeapon(weaponId, false, null);

    /// <summary>Loads a weapon and the poses that fit it. Of several requests only the last one counts; each is called back.</summary>
    public void UpdateWeapon(int weaponId, bool updatePos, Callback? callback)
    {
        if (Tables.GetWeaponTable(weaponId) is not { } row)
        {
            callback.CheckTargetToInvoke();
            return;
        }
        int asked = ++_asked;
        var type = (WeaponType)row.n_TYPE;
        string weapons = AssetBundleScriptableObject.Instance.m_newmodel_weapon + row.s_MODEL;
        string poses = "", eyes = "";
        string[] clips = [], lids = [];
        if (!IsSpecialPos)
        {
            clips = VarnoAnimationHelper.GetStandByClips(_model, _body, type, out poses);
            OverrideStandClips(type, ref poses, ref clips);
            lids = VarnoAnimationHelper.GetEyesClips(_body, out eyes);
            if (updatePos)
            {
                _home ??= Transform.LocalPosition;
                Transform.LocalPosition = Parked;
            }
        }
        AssetsBundleManager.Instance.LoadAssets(IsSpecialPos ? [weapons] : [poses, weapons, eyes], () =>
        {
            if (Exists(this) && asked == _asked)
            {
                if (!IsSpecialPos) TakeClips(type, poses, clips, eyes, lids);
                SetWeapon(AssetsBundleManager.Instance.GetAssetSync<SceneObject>(weapons, row.s_MODEL + "_U.prefab"), row);
                if (!IsSpecialPos) Play(_pose);
                if (_home is { } home) Transform.LocalPosition = home;
                _home = null;
            }
            callback.CheckTargetToInvoke();
        });
    }

    private void TakeClips(WeaponType type, string poses, string[] clips, string eyes, string[] lids)
    {
        _clips = clips;
        OverrideController controller = VarnoAnimationHelper.OverrideRuntimeAnimClip(_controller, poses, clips);
        VarnoAnimationHelper.OverrideRuntimeAnimClip("face_", controller, eyes, lids);
        _animator.Controller = controller;
        // Poses change hands with what they hold; weapon kinds are bits there and numbers here.
        _animator.SetFloat(Equip, type == WeaponType.Dummy ? 0 : int.Log2((int)type) + 1);
    }

    /// <summary>A hero may have other poses for a kind of weapon.</summary>
    protected virtual void OverrideStandClips(WeaponType weaponType, ref string bundleName, ref string[] clips) { }

    /// <summary>Puts a new weapon where the old one was.</summary>
    public void SetWeapon(SceneObject? template, WEAPON_TABLE row)
    {
        _held = row.n_ID;
        foreach (SceneObject old in _weapons) Dissolving(old).Disappear(() => EngineObject.Remove(old));
        _weapons.Clear();
        if (template is null) return;
        var type = (WeaponType)row.n_TYPE;
        for (int i = 0; i < (IsSpecialPos ? 1 : WeaponPlaces.CountOf(type)); i++) Take(template, type, i);
        if (!IsSpecialPos) SetHandMesh(WeaponPlaces.GetHandMeshEnable(type));
    }

    private void Take(SceneObject template, WeaponType type, int part)
    {
        SceneObject weapon = template.Copy();
        _weapons.Add(weapon);
        if (weapon.Get<Figure>() is { } figure) figure.ShadowWidth = 0;
        if (IsSpecialPos) WeaponPlaces.SetWeaponParentSp(weapon.Transform, type, Transform);
        else
        {
            WeaponPlaces.SetWeaponParent(weapon.Transform, type, Transform, part);
            if (_sizes.Length > 0) weapon.Transform.LocalScale = new(_sizes[0]);
        }
        if (Save.Setting.scrEffect == FullEffects && weapon.Transform.FindDeep("efx") is { } light) light.SceneObject.IsOn = true;
        CharacterMaterial look = Dissolving(weapon);
        look.SetBaseRenderForUI();
        look.Appear();
    }

    private static CharacterMaterial Dissolving(SceneObject weapon)
    {
        CharacterMaterial look = weapon.GetOrAdd<CharacterMaterial>();
        look.ChangeDissolveTime(DissolveTime);
        return look;
    }

    /// <summary>Some guns have no room for a hand.</summary>
    public void SetHandMesh(bool active)
    {
        foreach (string name in LeftHands)
            if (Transform.FindDeep(name) is { } hand) hand.SceneObject.IsOn = active;
    }

    /// <summary>The next pose that looks different; after three tries whatever comes.</summary>
    public void ChangeCharacterPos()
    {
        if (IsSpecialPos) return;
        int tries = 0;
        do _pose = _pose is >= 1 and < Poses ? _pose + 1 : 1;
        while (_clips[_pose - 1] == _shown && tries++ < Poses);
        Play(_pose);
    }

    private void Play(int pose)
    {
        pose = pose is 2 or 3 ? pose : 1;
        _shown = _clips[pose - 1];
        _animator.Play(NameHash.Of(pose.ToString(System.Globalization.CultureInfo.InvariantCulture)), 0, 0);
    }
}
