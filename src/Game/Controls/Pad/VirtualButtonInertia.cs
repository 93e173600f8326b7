namespace Varno.Game.Controls;

/// <summary>Keeps an action button pressed for a while after the finger has slid off it: in a fight thumbs wander.</summary>
public sealed class VirtualButtonInertia : Component
{
    /// <summary>Ticks for which it holds, nearly five seconds.</summary>
    private const int InertiaFrame = 100;
    private const float Larger = 1.1f;

    private static readonly ButtonId[] inertiaButtonIds =
        [ButtonId.SHOOT, ButtonId.JUMP, ButtonId.DASH, ButtonId.SKILL0, ButtonId.SKILL1, ButtonId.FS_SKILL, ButtonId.CHIP_SWITCH];

    private VirtualButton vBtn = null!;
    private Image? _imgInertia;
    private bool isAllowInertia;
    private int inertiaEndFrame;

    /// <summary>Whether the button counts as pressed while it holds.</summary>
    public bool _BtnStatus { get; private set; }
    public bool IsInertiaExist { get; private set; }

    public void Init(VirtualButton button)
    {
        vBtn = button;
        isAllowInertia = button.KeyMapping != ButtonId.CHIP_SWITCH && Array.IndexOf(inertiaButtonIds, button.KeyMapping) >= 0;
        if (_imgInertia is null && button.FacePicture is { } face)
        {
            // The button's own shape in gold, a little larger and behind it.
            var ring = new SceneObject("imgInertia", new RectTransform());
            ring.Transform.SetParent(Transform, false);
            ring.Transform.SiblingIndex = 0;
            ring.Rect!.Stretch();
            ring.Rect.LocalScale = new(Larger);
            _imgInertia = ring.Add<Image>();
            (_imgInertia.Sprite, _imgInertia.Kind, _imgInertia.Color, _imgInertia.RaycastTarget) = (face, ImageKind.Sliced, Theme.Color("gold"), false);
        }
        SetSecondBtnStatus(false);
        ComponentEnabled = IsInertiaExist = false;
    }

    /// <summary>Begins to hold if the finger has left the button.</summary>
    public void CheckInertia()
    {
        if (isAllowInertia && !IsInertiaExist) CheckPosition();
    }

    /// <summary>Over nothing or over the stick the finger has wandered; on another control it knows what it does.</summary>
    private void CheckPosition()
    {
        SceneObject? hit = Pointers.Find(vBtn.Finger) is { } finger ? UiInput.HitTest(finger.Position) : null;
        TriggerInertia(hit is null || hit.GetAbove<VirtualAnalogStick>() is not null);
    }

    public void TriggerInertia(bool on)
    {
        if (vBtn.GetStickEnable() || !vBtn.IsPressed) on = false;
        if (on == IsInertiaExist) return;
        inertiaEndFrame = on ? GameLogicUpdateManager.GameFrame + InertiaFrame : 0;
        SetSecondBtnStatus(on);
        ComponentEnabled = IsInertiaExist = on;
    }

    private void SetSecondBtnStatus(bool on)
    {
        _BtnStatus = on;
        if (_imgInertia is { } ring) ring.ComponentEnabled = on;
    }

    protected override void OnFrame()
    {
        if (GameLogicUpdateManager.GameFrame < inertiaEndFrame)
        {
            CheckPosition();
            return;
        }
        if (!IsAnyOtherBtnPressed())
        {
            VirtualButton.AllowPressAndDrag = false;
            vBtn.LetGo();
        }
        TriggerInertia(false);
    }

    /// <summary>Whether another action begins in this very tick: then the player is busy, and nothing is taken away.</summary>
    private bool IsAnyOtherBtnPressed()
    {
        string player = GameServerService.Instance.PlayerIdentify;
        foreach (ButtonId id in inertiaButtonIds)
            if (id != vBtn.KeyMapping && InputStorage.Instance.IsPressed(player, id)) return true;
        return false;
    }
}
