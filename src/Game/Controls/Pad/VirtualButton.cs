namespace Varno.Game.Controls;

/// <summary>A button of the pad. Fingers press it, slide onto it, and aim with it when its skill can be aimed.</summary>
public sealed partial class VirtualButton : Component, IPointerDown, IPointerUp, IPointerEnter, IDrag, IEndDrag
{
    private static readonly HashSet<int> Fingers = [];

    static VirtualButton() => Statics.OnReset(ForgetFingers);

    /// <summary>Whether fingers on their way press anything: not after a button has let go by itself, until that finger lifts.</summary>
    internal static bool AllowPressAndDrag { get; set; } = true;

    /// <summary>The pad goes: nobody hears any more when a finger lifts that has pressed it.</summary>
    internal static void ForgetFingers()
    {
        Fingers.Clear();
        AllowPressAndDrag = true;
    }

    /// <summary>Stands for an action without a button: seen only while the pad is arranged.</summary>
    [TemplateField] public bool isFixed;
    [TemplateField] public ButtonId KeyMapping;
    /// <summary>Carries a stick that aims.</summary>
    [TemplateField] public bool AllowAnalog;
    /// <summary>The stick of the input record that it moves.</summary>
    [TemplateField] public AnalogSticks AnalogID;
    /// <summary>A finger that comes from another button presses it too.</summary>
    [TemplateField] public bool AllowSlide;

    private bool _BtnStatus;
    private int _finger;
    /// <summary>Where on the screen the finger came down. The button may grow or go elsewhere below it.</summary>
    private Vector2 _touchOriginalPos;
    private Vector2 _touchCurrentPos;
    private Graphic? _stickBg, _stick;
    private VirtualButtonInertia virtualButtonInertia = null!;

    /// <summary>The aiming stick has left its middle during this press.</summary>
    public bool ActivateAnalog { get; set; }

    private float _radius => SceneObject.Rect!.Rect.Width / 2;
    internal bool IsPressed => _BtnStatus;
    /// <summary>The finger that pressed it last.</summary>
    internal int Finger => _finger;

    protected override void OnCreated()
    {
        FindParts();
        _stickBg = Part<Graphic>("Radius");
        _stick = Part<Graphic>("Stick");
        SetAnalogVisible(false);
        virtualButtonInertia = SceneObject.GetOrAdd<VirtualButtonInertia>();
        virtualButtonInertia.Init(this);
    }

    private T? Part<T>(string name) where T : Component => Transform.FindDeep(name)?.SceneObject.Get<T>();

    // A button that was hidden for a moment, to change its picture, hears nothing of a finger that lifts meanwhile.
    protected override void OnEnabled()
    {
        if (_BtnStatus && Pointers.Find(_finger) is not { Down: true }) ClearButton();
    }

    protected override void OnDisabled()
    {
        if (_BtnStatus) Fingers.Remove(_finger);
    }

    public void OnPointerDown(PointerEvent e)
    {
        (_BtnStatus, _finger) = (true, e.Id);
        Fingers.Add(e.Id);
        InputManager.Instance.TakeUpPad(e.Id);
        if (!AllowAnalog) return;
        _touchOriginalPos = e.Position;
        Follow(e);
    }

    public void OnDrag(PointerEvent e)
    {
        if (!AllowPressAndDrag) return;
        virtualButtonInertia.CheckInertia();
        if (AllowAnalog && _BtnStatus) Follow(e);
    }

    public void OnEndDrag(PointerEvent e) => AllowPressAndDrag = true;

    public void OnPointerUp(PointerEvent e)
    {
        Fingers.Remove(e.Id);
        LetGo();
    }

    /// <summary>What happens when the finger lifts, and when a button has been held by nobody for too long.</summary>
    internal void LetGo()
    {
        virtualButtonInertia.TriggerInertia(false);
        InputManager.Instance.ClearTouchChain();
        ClearButton();
    }

    public void OnPointerEnter(PointerEvent e)
    {
        if (!AllowPressAndDrag || !AllowSlide || !Fingers.Contains(e.Id)) return;
        if (!_BtnStatus) InputManager.Instance.AddTouchChain(this);
        (_BtnStatus, _finger) = (true, e.Id);
    }

    /// <summary>The way of the finger since it came down, one radius at most.</summary>
    private void Follow(PointerEvent e)
    {
        Vector2 from = SceneObject.Rect!.ScreenToLocal(_touchOriginalPos), way = SceneObject.Rect.ScreenToLocal(e.Position) - from;
        _touchCurrentPos = way.Length() > _radius ? Vector2.Normalize(way) * _radius : way;
        if (_stickBg is { } ring) ring.RectTransform.LocalPosition = new(from, 0);
        if (_stick is { } knob) knob.RectTransform.LocalPosition = new(from + _touchCurrentPos, 0);
    }

    /// <summary>Whether it counts as pressed, by a finger or by the hold that follows it.</summary>
    public bool GetButtonStatus() => virtualButtonInertia is { IsInertiaExist: true } hold ? hold._BtnStatus : _BtnStatus;

    /// <summary>Where its stick points; 1 is all the way.</summary>
    public Vector2 GetRelativeStickValue() => AllowAnalog ? _touchCurrentPos / _radius : default;

    /// <summary>Lets go of it, whoever still holds it.</summary>
    public void ClearButton()
    {
        ActivateAnalog = _BtnStatus = false;
        _touchCurrentPos = default;
    }

    /// <summary>Takes its stick away until the next press.</summary>
    public void ClearStick()
    {
        ActivateAnalog = false;
        SetAnalogVisible(false);
        _touchCurrentPos = default;
    }

    public void SetAnalogVisible(bool visible)
    {
        if (_stickBg is { } ring) ring.ComponentEnabled = visible;
        if (_stick is { } knob) knob.ComponentEnabled = visible;
    }

    public bool GetStickEnable() => _stick is { ComponentEnabled: true };
}
