using static Varno.Battle.HumanBase;
using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Battle;

/// <summary>What a hero wants to show in a tick.</summary>
public struct AnimationParameters
{
    public AnimateId AnimateUpperID;
    /// <summary>Another motion goes on where the last one was.</summary>
    public bool AnimateUpperKeepFlag;
    /// <summary>0 while not shooting, else the charge of the last shot and 1.</summary>
    public sbyte ShootLevel;
}

/// <summary>Shows what a hero does: plays the motion of the tick, or its armed twin while he shoots, turns the model and lets it aim.</summary>
public class AnimatorBase : Component
{
    private const int Charged = 3;
    /// <summary>Hands reach the wall that the box only touches.</summary>
    private const float WallGap = 0.18f;
    /// <summary>Seen from the side, turned a little toward the viewer so that the face shows.</summary>
    public const float SideView = 115;

    /// <summary>The numbers that states blend and pace by.</summary>
    public static readonly int hashDirection = NameHash.Of("fDirection"), hashEquip = NameHash.Of("fEquip"),
        hashVelocityX = NameHash.Of("fVelocityX"), hashVelocityY = NameHash.Of("fVelocityY"), hashSpeedMultiplier = NameHash.Of("fSpeedMultiplier");

    private static readonly int ActOfScript = NameHash.Of("NowStatus");

    /// <summary>How high the model stands over the soles of the box.</summary>
    [TemplateField] public float _defaultModelshiftY;

    /// <summary>Where the model stands, seen from the hero.</summary>
    public Vector3 _modelShift;

    /// <summary>How far it leans forward, in degrees.</summary>
    internal float Lean;
    /// <summary>What it does is meant for the viewer: to the left it is the mirror image of what it is to the right, so that nobody turns his back.</summary>
    internal bool IsShow;
    /// <summary>It hangs with its head down, and faces the same way.</summary>
    public bool IsUpsideDown;

    private Vector3 _shootDirection;
    private int _direction = 1, _shootLevel;
    /// <summary>He has run or landed since his full charge left.</summary>
    private bool _isPastCharge;
    /// <summary>A full charge has just left him.</summary>
    internal bool IsThrownBack { get; private set; }
    /// <summary>Seconds from the last picture to the tick in which the present motion began.</summary>
    private float _sincePicture;

    /// <summary>The engine's part; its speed may be changed.</summary>
    public Animator animator { get; private set; } = null!;
    public Transform? ModelTransform { get; private set; }
    /// <summary>The tick in which another motion began.</summary>
    public int LastUpdateFrame { get; private set; } = -1;

    /// <summary>How often the present motion has played.</summary>
    public float Played => animator.Current().NormalizedTime;

    /// <summary>The same by the time of this tick. Motions go on with each picture, and how long ago the last one came would cost slow devices a tick, or win them one.</summary>
    internal float PlayedByNow => animator.Current() is { Length: > 0 } now ? Math.Max(0, now.NormalizedTime + (GameLogicUpdateManager.Instance.SincePicture - _sincePicture) * animator.Speed / now.Length) : Played;

    /// <summary>What a stage's script lets him play, by the number that brings a state of his controller; 0 when that is over.</summary>
    internal int Act
    {
        get => animator.GetInt(ActOfScript);
        set => animator.SetInt(ActOfScript, animator.HasStateFor(ActOfScript, value) ? value : 0);
    }

    protected override void OnCreated() => Bind();

    /// <summary>Finds the model, which may have come after this part.</summary>
    internal void Bind()
    {
        ModelTransform = Transform.FindDeep("model", contains: true);
        SceneObject model = (ModelTransform ?? Transform).SceneObject;
        animator = model.GetBelow<Animator>(includeOff: true) ?? model.Add<Animator>();
    }

    /// <summary>Brings the figure in line with the tick.</summary>
    public void SetAnimatorParameters(in AnimationParameters wanted)
    {
        _modelShift.X = wanted.AnimateUpperID is >= ANI_WALLGRAB and <= ANI_WALLGRAB_SLASH_END ? -WallGap * _direction : 0;
        if (ModelTransform is { } model) model.LocalPosition = _modelShift;
        _shootLevel = wanted.ShootLevel;
        if (Act != 0) return;
        int charged = _shootLevel >= Charged ? ChargedStateOf(wanted.AnimateUpperID) : 0;
        // It throws him about as it leaves, and not once more when he stands again.
        _isPastCharge = _shootLevel >= Charged && (_isPastCharge || charged == 0 && wanted.AnimateUpperID < ANI_SKILL_START);
        if (_isPastCharge) charged = 0;
        IsThrownBack = charged != 0;
        int state = charged != 0 ? charged : _shootLevel == 0 ? StateOf(wanted.AnimateUpperID) : ArmedStateOf(wanted.AnimateUpperID);
        StateInfo now = animator.Current();
        bool shown = now.Hash == state;
        // A charged shot keeps the way that it began with.
        float fromAbove = MathF.Abs(FloatMath.SignedAngle(Vector2.UnitY, new(_shootDirection.X, _shootDirection.Y)));
        if (!shown || charged == 0) animator.SetFloat(hashDirection, (IsUpsideDown ? 180 - fromAbove : fromAbove) / 180);
        // From a jump into a fall it goes on.
        if (!shown || !wanted.AnimateUpperKeepFlag && charged == 0) Play(state, wanted.AnimateUpperKeepFlag ? now.NormalizedTime : 0);
    }

    /// <summary>Begins a motion at a part of itself.</summary>
    public void PlayAnimation(AnimateId id, float timeFrame) => Play(StateOf(id), timeFrame);

    private void Play(int state, float from)
    {
        if (from == 0) _sincePicture = GameLogicUpdateManager.Instance.SincePicture;
        animator.Play(state, 0, from);
        LastUpdateFrame = GameLogicUpdateManager.GameFrame;
    }

    /// <summary>Lets the figure aim along a direction.</summary>
    public void SetAttackLayerActive(Vector3 pShootDirection)
    {
        _shootDirection = pShootDirection;
    }

    /// <summary>Turns the model to the right (1) or to the left (-1).</summary>
    public void UpdateDirection(int pDirection)
    {
        _direction = pDirection;
        if (ModelTransform is not { } model) return;
        model.LocalEuler = new(Lean, pDirection * SideView, IsUpsideDown ? 180 : 0);
        float width = MathF.Abs(model.LocalScale.X);
        model.LocalScale = model.LocalScale with { X = IsShow && pDirection < 0 ? -width : width };
    }

    public void SetVelocity(Vector3 velocity)
    {
        animator.SetFloat(hashVelocityX, velocity.X);
        animator.SetFloat(hashVelocityY, velocity.Y);
    }

    public void SetSpeedMultiplier(float speed) => animator.SetFloat(hashSpeedMultiplier, speed);

    /// <summary>Chooses the motions that fit what the figure holds.</summary>
    public void SetAnimatorEquip(WeaponType equipType)
    {
        if (equipType != WeaponType.Dummy && (!int.IsPow2((int)equipType) || equipType > WeaponType.Launcher))
            throw new ArgumentOutOfRangeException(nameof(equipType), equipType, "there are no motions for it");
        animator.SetFloat(hashEquip, equipType == WeaponType.Dummy ? 0 : int.Log2((int)equipType) + 1);
    }
}
