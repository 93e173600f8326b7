namespace Varno.Game.Controls;

/// <summary>The pad on the screen: its buttons by action, the stick, and the places that the player gave them.</summary>
public sealed class VirtualPadSystem : Component
{
    /// <summary>Each element keeps its place under this, its own name, and X, Y or Scale.</summary>
    public const string SavedLayout = "CustomizedLayout_";
    private const string SavedWidth = SavedLayout + "Width", SavedHeight = SavedLayout + "Height", EdgeX = "EdgeX", EdgeY = "EdgeY", StickName = "ANALOG", StickBoxName = "ANALOGBOX", NoChoice = "---";

    private readonly Dictionary<ButtonId, VirtualButton> VirtualButtonInstances = [];
    /// <summary>So large, and so clear, are its buttons while the player uses keys: he only reads them.</summary>
    private const float SmallSize = 0.7f, SmallClear = 0.9f, ShrinksPerSecond = 5;

    private readonly List<(RectTransform Button, Vector2 At, Vector3 Size)> _homes = [];
    /// <summary>The edge or corner to which each element belongs, as the pad was made: from the middle of the pad, in its sizes.</summary>
    private readonly Dictionary<RectTransform, Vector2> _edges = [];
    private VirtualButton? _selectedVirtualButton;
    private Vector2 _madeFor;
    private float _shrunk;
    private bool _isArranged;

    private Vector2 Room => SceneObject.Rect!.Rect.Size;

    public bool IsInit { get; private set; }
    public VirtualAnalogStick? VirtualAnalogStickInstance { get; private set; }
    public VirtualButton[] ListVirtualButtonInstances { get; private set; } = [];
    /// <summary>The places that the pad's maker gave its elements, by their saved names.</summary>
    public Dictionary<string, float> DefaultValueDictionary { get; } = [];

    // The layout editor lends its controls, and shows what is selected.
    public RectTransform? TargetTransform { get; private set; }
    public Slider? SliderScale { get; set; }
    public Text? MainGamePadMappingText { get; set; }
    public Text? SubGamePadMappingText { get; set; }
    public Image? SubGamePadMappingImage { get; set; }

    public VirtualButton? GetButton(ButtonId id) => VirtualButtonInstances.GetValueOrDefault(id);

    /// <summary>Finds the buttons and brings everything to its saved place. Elements of a pad that is being arranged are dragged instead of pressed.</summary>
    public void InitializeVirtualPad(bool editMode)
    {
        Shrink(0);
        _homes.Clear();
        _isArranged = editMode;
        VirtualAnalogStickInstance = SceneObject.GetBelow<VirtualAnalogStick>(includeOff: true);
        VirtualButtonInstances.Clear();
        foreach (VirtualButton button in SceneObject.GetAllBelow<VirtualButton>(includeOff: true)) VirtualButtonInstances.Add(button.KeyMapping, button);
        ListVirtualButtonInstances = [.. VirtualButtonInstances.Values];
        if (!IsInit) _madeFor = Room;
        foreach ((RectTransform element, string name) in Elements())
        {
            VirtualButton? button = element.SceneObject.Get<VirtualButton>();
            if (editMode) MakeMovable(element, button);
            else if (button is { isFixed: true }) button.SceneObject.IsOn = false;
            string key = SavedLayout + name;
            _edges.TryAdd(element, element.AnchorMin - new Vector2(0.5f));
            DefaultValueDictionary.TryAdd(key + "X", element.LocalPosition.X);
            DefaultValueDictionary.TryAdd(key + "Y", element.LocalPosition.Y);
            DefaultValueDictionary.TryAdd(key + "Scale", element.LocalScale.X);
            Place(element, key, saved: true);
        }
        IsInit = true;
        Shrink(Goal);
    }

    private float Goal => InputManager.Instance.AreKeysInUse && !_isArranged ? 1 : 0;

    protected override void OnFrame()
    {
        float step = ShrinksPerSecond * GameTime.RealDelta;
        if (_shrunk != Goal) Shrink(_shrunk + Math.Clamp(Goal - _shrunk, -step, step));
    }

    /// <summary>Every button goes toward the corner or the edge at which it lies.</summary>
    private void Shrink(float part)
    {
        if (_shrunk == part) return;
        if (_homes.Count == 0)
            foreach (VirtualButton button in ListVirtualButtonInstances) _homes.Add((button.SceneObject.Rect!, button.SceneObject.Rect!.AnchoredPosition, button.Transform.LocalScale));
        _shrunk = part;
        float size = float.Lerp(1, SmallSize, part);
        foreach ((RectTransform button, Vector2 at, Vector3 home) in _homes) (button.AnchoredPosition, button.LocalScale) = (at * size, home * size);
        SceneObject.GetOrAdd<CanvasGroup>().Alpha = float.Lerp(1, SmallClear, part);
    }

    /// <summary>What has a place of the player's own: the buttons, the ring of the stick, and its box, which stands at another edge on a pad for the left hand.</summary>
    public IEnumerable<(RectTransform Element, string Name)> Elements()
    {
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            SceneObject child = Transform.Child(i).SceneObject;
            if (child.Get<VirtualButton>() is { } button) yield return (child.Rect!, InputManager.ButtonNames[(int)button.KeyMapping]);
            else if (child.Get<VirtualAnalogStick>() is { } stick)
            {
                yield return (child.Rect!, StickBoxName);
                yield return (stick.Radius, StickName);
            }
        }
    }

    /// <summary>Brings an element to its saved place, or to the one that it was made with.</summary>
    public void Place(RectTransform element, string key, bool saved)
    {
        float Value(string what) => DefaultValueDictionary[key + what] is var own && saved ? Prefs.GetFloat(key + what, own) : own;
        var at = new Vector2(Value("X"), Value("Y"));
        // The stick's ring lies in a box of its own, which follows the window for it.
        if (ReferenceEquals(element.Parent, Transform))
        {
            Vector2 now = Room, then = _madeFor, edge = _edges[element];
            if (saved && Prefs.Has(key + "X"))
            {
                then = new(Prefs.GetFloat(SavedWidth, now.X), Prefs.GetFloat(SavedHeight, now.Y));
                // Whoever has moved one button has saved the places of all.
                Vector2 made = new Vector2(DefaultValueDictionary[key + "X"], DefaultValueDictionary[key + "Y"]) + edge * (then - _madeFor);
                if (Vector2.Distance(at, made) > 1) edge = EdgeAt(at, then);
                edge = new(Prefs.GetFloat(key + EdgeX, edge.X), Prefs.GetFloat(key + EdgeY, edge.Y));
            }
            element.AnchorMin = element.AnchorMax = edge + new Vector2(0.5f);
            at += edge * (now - then);
        }
        element.LocalPosition = new(at, 0);
        float scale = Value("Scale");
        element.LocalScale = new(scale, scale, element.LocalScale.Z);
    }

    /// <summary>What the player has put at an edge keeps its distance to that when the window has another shape; what lies in the middle stays there.</summary>
    private static Vector2 EdgeAt(Vector2 at, Vector2 room)
    {
        return new(Along(at.X, room.X), Along(at.Y, room.Y));

        static float Along(float at, float room) => MathF.Abs(at) < room / 6 ? 0 : MathF.Sign(at) * 0.5f;
    }

    /// <summary>Brings an element to where the player drags it.</summary>
    internal static void Drag(RectTransform element, RectTransform pad, Vector2 to)
    {
        element.AnchorMin = element.AnchorMax = EdgeAt(to, pad.Rect.Size) + new Vector2(0.5f);
        element.LocalPosition = new(to, 0);
    }

    /// <summary>Keeps all places as they are now.</summary>
    public void SaveLayout()
    {
        foreach ((RectTransform element, string name) in Elements())
        {
            Prefs.Set(SavedLayout + name + "X", element.LocalPosition.X);
            Prefs.Set(SavedLayout + name + "Y", element.LocalPosition.Y);
            Prefs.Set(SavedLayout + name + "Scale", element.LocalScale.X);
            Prefs.Set(SavedLayout + name + EdgeX, element.AnchorMin.X - 0.5f);
            Prefs.Set(SavedLayout + name + EdgeY, element.AnchorMin.Y - 0.5f);
        }
        Prefs.Set(SavedWidth, Room.X);
        Prefs.Set(SavedHeight, Room.Y);
    }

    private void MakeMovable(RectTransform element, VirtualButton? button)
    {
        // Its ring is dragged, within the box.
        if (element.SceneObject.Get<VirtualAnalogStick>() is { } stick)
        {
            stick.ComponentEnabled = false;
            return;
        }
        var handle = element.SceneObject.GetOrAdd<VirtualPadEditorDrag>();
        handle.IsFixed = button is { isFixed: true };
        handle.Setup(OnPointerDownCB);
        // Arrows and a gamepad come to it, too.
        element.SceneObject.GetOrAdd<Button>();
        if (button is not null) button.ComponentEnabled = false;
    }

    protected override void OnEnabled()
    {
        KeyInput.KeyChanged += OnKeyChanged;
        KeyNames.Changed += UpdateKeyDisplay;
    }

    protected override void OnDisabled()
    {
        KeyInput.KeyChanged -= OnKeyChanged;
        KeyNames.Changed -= UpdateKeyDisplay;
    }

    // After a pause nobody knows any more which fingers were down.
    protected override void OnAppPaused(bool paused)
    {
        if (!paused) ResetStatus();
    }

    public void ResetStatus()
    {
        InputManager.Instance.ClearTouchChain();
        VirtualAnalogStickInstance?.ClearAnalogStick();
        foreach (VirtualButton button in ListVirtualButtonInstances) button.ClearButton();
    }

    /// <summary>Shows or hides on every button the key that does the same.</summary>
    public void EnableButtonTips(bool enable)
    {
        foreach (VirtualButton button in SceneObject.GetAllBelow<VirtualButton>(includeOff: true)) button.EnableButtonTipIcon(enable);
    }

    public void DestroyVirtualPad()
    {
        VirtualAnalogStickInstance = null;
        VirtualButtonInstances.Clear();
        ListVirtualButtonInstances = [];
        VirtualButton.ForgetFingers();
        Remove(SceneObject);
    }

    private void OnPointerDownCB(object? handle)
    {
        if (handle is not RectTransform target) return;
        if (!ReferenceEquals(TargetTransform, target))
        {
            VarnoUIBase.PlayUISE(SystemSE.PICK);
            KeyInput.StopCapture();                            // the next key was meant for the other button
        }
        Select(target);
    }

    /// <summary>Size and keys in the layout editor are those of this element.</summary>
    public void Select(RectTransform target)
    {
        TargetTransform = target;
        _selectedVirtualButton = target.SceneObject.GetBelow<VirtualButton>(includeOff: true);
        if (SliderScale is { } slider) slider.Value = target.LocalScale.X;
        UpdateKeyDisplay();
    }

    /// <summary>Scales the selected element.</summary>
    public void UpdateTargetScale(float scale)
    {
        if (TargetTransform is { } target) target.LocalScale = new(scale, scale, target.LocalScale.Z);
    }

    /// <summary>Takes the next key for the selected button.</summary>
    public void SetButton(bool isMain)
    {
        if (_selectedVirtualButton is not { } button) return;
        VarnoUIBase.PlayUISE(SystemSE.PICK);
        InputManager.Capture(button.KeyMapping, gamepad: !isMain);
        UpdateKeyDisplay();
    }

    private void OnKeyChanged()
    {
        VarnoUIBase.PlayUISE(SystemSE.KEY_SET);
        UpdateKeyDisplay();
    }

    public void UpdateKeyDisplay()
    {
        ButtonId? chosen = _selectedVirtualButton?.KeyMapping;
        if (MainGamePadMappingText is { } main) main.Value = chosen is { } action ? KeyInput.TextOf(InputManager.ButtonNames[(int)action], false) : NoChoice;
        if (SubGamePadMappingText is not { } text || SubGamePadMappingImage is not { } picture) return;
        if (chosen is { } id) InputManager.Instance.ShowGamepadButton(id, text, picture);
        else (text.Value, picture.SceneObject.IsOn) = (NoChoice, false);
    }
}
