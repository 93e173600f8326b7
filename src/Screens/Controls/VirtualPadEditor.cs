using Varno.Game.Controls;
using Varno.Screens.Settings;

namespace Varno.Screens.Controls;

/// <summary>The page on which the player arranges the pad: drag a button, size it, give it a key, save.</summary>
public sealed class VirtualPadEditor : VarnoUIBase
{
    public static readonly ScreenId Id = ControlScreens.Pad;

    private const int UsualPad = 1;
    private const float SliderStep = 0.07f, FrameMargin = 8;

    [Bound] private Slider SliderScale = null!;
    [Bound] private Text MainGamePadMappingText = null!, SubGamePadMappingText = null!;
    [Bound] private Image SubGamePadMappingImage = null!;
    [Bound] private RectTransform _padPos = null!, _frame = null!, _stickFrame = null!;

    private VirtualPadSystem? _virtualPadSystem;
    private float oldSlider, sumSliderDis;
    /// <summary>Where everything lay when the pad was last saved.</summary>
    private string? _saved;
    private CommonUI? _question;
    private bool _isOver;

    private string? Layout => _virtualPadSystem is not { } pad ? _saved
        : string.Join(' ', pad.Elements().Select(e => $"{e.Element.AnchoredPosition.X:0} {e.Element.AnchoredPosition.Y:0} {e.Element.LocalScale.X:0.00}"));

    public override void Setup()
    {
        SliderScale.Changed.Add(OnScaleChange);
        SliderScale.SceneObject.GetOrAdd<Touch>().Began = static () => PlayUISE(SystemSE.SELECT);
        InputManager.Instance.LoadVirtualPad(UsualPad, true, InitializeVps);
        PlayUISE(SystemSE.WINDOW_OPEN);
    }

    private void InitializeVps(object? p_param)
    {
        _virtualPadSystem = (VirtualPadSystem)p_param!;
        if (!Exists(this))
        {
            _virtualPadSystem.DestroyVirtualPad();             // closed while it was loading
            return;
        }
        _virtualPadSystem.Transform.SetParent(_padPos, keepWorld: false);
        _virtualPadSystem.SceneObject.Rect!.Stretch();
        _virtualPadSystem.SliderScale = SliderScale;
        _virtualPadSystem.MainGamePadMappingText = MainGamePadMappingText;
        _virtualPadSystem.SubGamePadMappingText = SubGamePadMappingText;
        _virtualPadSystem.SubGamePadMappingImage = SubGamePadMappingImage;
        SelectFirst();
        _saved ??= Layout;
        _EscapeEvent = EscapeEvent.CLOSE_UI;
    }

    protected override void OnRemoved()
    {
        KeyInput.StopCapture();
        base.OnRemoved();
    }

    /// <summary>The gold frame stays around what is selected.</summary>
    protected override void OnLateFrame()
    {
        RectTransform? target = Exists(_virtualPadSystem) ? _virtualPadSystem.TargetTransform : null;
        bool leans = target?.SceneObject.Get<VirtualButton>() is not null;
        _frame.SceneObject.IsOn = leans;
        _stickFrame.SceneObject.IsOn = target is not null && !leans;
        if (target is null) return;
        RectTransform frame = leans ? _frame : _stickFrame;
        frame.Position = target.Position;
        frame.SetSize(target.Rect.Size * target.LocalScale.X + new Vector2(2 * FrameMargin));
    }

    public void OnSaveBtn()
    {
        if (_virtualPadSystem is null) return;
        StopCapture();
        VarnoGameManager.TellDone("SAVE_COMPLETE");
        Keep();
        RogManager.Instance.SaveJoystickSetting();
    }

    private void Keep()
    {
        _virtualPadSystem?.SaveLayout();
        _saved = Layout;
    }

    public override void OnClickCloseBtn()
    {
        if (IsLock) return;
        StopCapture();
        if (!_isOver && Layout != _saved) Ask("PADCONFIG_LEAVE", Leave);
        else Leave();
    }

    /// <summary>The fight behind the page has ended: there is nobody to ask any more.</summary>
    public override void LeaveWhenOpen()
    {
        _question?.CloseWhenOpen();
        _isOver = true;
        base.LeaveWhenOpen();
    }

    private void Ask(string question, Callback yes) => UI.Open(CommonUI.Urgent, box => (_question = box).SetupForGood(question, yes));

    private void Leave()
    {
        InputManager.Instance.InitializeVirtualPad();
        CloseSE = SystemSE.WINDOW_CLOSE;
        base.OnClickCloseBtn();
    }

    /// <summary>Shows another arrangement; nothing is kept before it is saved.</summary>
    public void OnTypePad(int type)
    {
        PlayUISE(SystemSE.SELECT);
        Show(type);
    }

    /// <summary>All keys are reset, too. Whoever has said yes is told that all is back in its place, and needn't save it.</summary>
    public void OnDefaultBtn()
    {
        StopCapture();
        Ask("PADCONFIG_DEFAULT", () =>
        {
            VarnoGameManager.TellDone("RESTORE_DEFAULT_COMPLETE");
            RogManager.Instance.ResetJoystickSetting();
            Show(UsualPad, Keep);
            InputManager input = InputManager.Instance;
            input.SetupDefaultAll(false, false, input.CurrentGamepadType);
            input.IsJoystickConnected = false;                 // a known gamepad gets its own keys again
            _virtualPadSystem?.UpdateKeyDisplay();
        });
    }

    private void Show(int type, Callback? shown = null)
    {
        KeyInput.StopCapture();
        _virtualPadSystem?.DestroyVirtualPad();
        _virtualPadSystem = null;
        InputManager.Instance.LoadVirtualPad(type, true, pad =>
        {
            InitializeVps(pad);
            LoadPadData();
            shown?.Invoke();
        });
    }

    /// <summary>Brings everything to where the pad's maker has put it.</summary>
    private void LoadPadData()
    {
        if (_virtualPadSystem is not { } pad) return;
        foreach ((RectTransform element, string name) in pad.Elements()) pad.Place(element, VirtualPadSystem.SavedLayout + name, saved: false);
        SelectFirst();
    }

    /// <summary>Size and keys do something from the start.</summary>
    private void SelectFirst()
    {
        if (_virtualPadSystem?.GetButton(ButtonId.SHOOT) is { } shoot) _virtualPadSystem.Select(shoot.SceneObject.Rect!);
    }

    private void StopCapture()
    {
        KeyInput.StopCapture();
        _virtualPadSystem?.UpdateKeyDisplay();
    }

    public void OnSetButton(bool isMain) => _virtualPadSystem?.SetButton(isMain);

    private void OnScaleChange(float value)
    {
        _virtualPadSystem?.UpdateTargetScale(value);
        // A tick for every step, whichever way the handle moves.
        sumSliderDis += value - oldSlider;
        oldSlider = value;
        if (MathF.Abs(sumSliderDis) <= SliderStep) return;
        PlayUISE(SystemSE.TICK);
        sumSliderDis = 0;
    }
}
