namespace Varno.Engine;

/// <summary>On or off. Code and player raise the same event, and only when something changed.</summary>
public sealed class Toggle : Selectable, IPointerClick
{
    private bool _isOn;

    /// <summary>Raised with the new state.</summary>
    public UiEvent<bool> Changed { get; } = new();
    /// <summary>Shows while it is on.</summary>
    [TemplateField] public SceneObject? Mark { get; set { field = value; ShowMark(); } }
    /// <summary>Shows while it is off.</summary>
    [TemplateField] public SceneObject? Rest { get; set { field = value; ShowMark(); } }

    /// <summary>Of a group only one is on.</summary>
    [TemplateField]
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Leave(this);
            field = value;
            if (IsWorking) value?.Join(this);
        }
    }

    /// <summary>Its state.</summary>
    [TemplateField]
    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value) return;
            if (!value && IsWorking && Group is { AllowNone: false } group && !group.HasOther(this)) return;
            _isOn = value;
            // The one that goes off is told first.
            if (value && IsWorking) Group?.SwitchOffOthers(this);
            if (_isOn != value) return;                   // somebody who was told has chosen otherwise
            if (IsWorking) Blend();
            else ShowMark();
            Changed.Invoke(value);
        }
    }

    /// <summary>Changes its state without a word.</summary>
    public void SetQuietly(bool on)
    {
        _isOn = on;
        ShowMark();
    }

    /// <summary>The mark comes or goes before what shows while it is off.</summary>
    private void Blend()
    {
        (float seconds, Ease ease) = Theme.Motion("state");
        if (seconds <= 0 || Mark is not { } mark)
        {
            ShowMark();
            return;
        }
        SceneObject.Get<TabLabel>()?.Show(_isOn, blend: true);
        Tweens.CancelOwner(this);
        var group = mark.GetOrAdd<CanvasGroup>();
        float from = mark.IsOn ? group.Alpha : 0;
        group.Alpha = from;
        mark.IsOn = true;
        if (Rest is { } rest) rest.IsOn = true;
        Tweens.Value(this, from, _isOn ? 1 : 0, seconds, part => group.Alpha = part).With(ease).IgnoreTimeScale().OnComplete(ShowMark);
    }

    private void ShowMark()
    {
        SceneObject.Get<TabLabel>()?.Show(_isOn, blend: false);
        Tweens.CancelOwner(this);
        if (Mark?.Get<CanvasGroup>() is { } group) group.Alpha = 1;
        if (Mark is { } mark) mark.IsOn = _isOn;
        if (Rest is { } rest) rest.IsOn = !_isOn;
    }

    /// <inheritdoc/>
    public void OnPointerClick(PointerEvent e)
    {
        if (!IsInteractable || IsOn && Group is { AllowNone: false } group && !group.HasOther(this)) return;
        Use(() => IsOn = !IsOn);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Group?.Join(this);
        ShowMark();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Tweens.CancelOwner(this);
        Group?.Leave(this);
    }
}

/// <summary>Lets one of its toggles be on at a time. Toggles that are switched off with their page don't count until they are back.</summary>
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> _toggles = [];

    /// <summary>Whether all may be off.</summary>
    [TemplateField] public bool AllowNone { get; set; }

    /// <summary>The one that is on.</summary>
    public Toggle? Active => _toggles.Find(static t => t.IsOn);

    internal void Join(Toggle t)
    {
        if (_toggles.Contains(t)) return;
        _toggles.Add(t);
        if (t.IsOn) SwitchOffOthers(t);
    }

    internal void Leave(Toggle t) => _toggles.Remove(t);

    internal bool HasOther(Toggle t)
    {
        foreach (Toggle o in _toggles)
            if (o.IsOn && !ReferenceEquals(o, t)) return true;
        return false;
    }

    internal void SwitchOffOthers(Toggle t)
    {
        foreach (Toggle o in _toggles.ToArray())
            if (o.IsOn && !ReferenceEquals(o, t)) o.IsOn = false;
    }
}
