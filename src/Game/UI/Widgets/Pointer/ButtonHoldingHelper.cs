namespace Varno.Game;

/// <summary>Counts while a button is held, faster and faster.</summary>
public sealed class ButtonHoldingHelper : Component, IPointerDown, IPointerUp, ITold, IManagedUpdateBehavior
{
    /// <summary>What is told how often, in milliseconds, and how many times before the next stage begins.</summary>
    [TemplateData]
    public sealed class StepSetting
    {
        [TemplateField] public float Value = 1;
        [TemplateField] public int Interval = 100, Times;
    }

    /// <summary>Milliseconds until it counts by itself.</summary>
    [TemplateField] public int _holdingThreshold = 1000;
    /// <summary>The stages; the last one goes on for as long as the button is held.</summary>
    [TemplateField] public List<StepSetting> _stepSettingList = [.. new[] { 100, 50, 25, 10, 5, 2, 1 }.Select(i => new StepSetting { Interval = i, Times = 10 })];

    private bool _isHolding;
    private double _tickStamp, _tickStampThreshold;
    private int _step, _stepCount;

    /// <summary>Told with the value to add.</summary>
    public event Action<object?>? Told;

    protected override void OnCreated()
    {
        if (_stepSettingList.Count == 0) _stepSettingList.Add(new());
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (SceneObject.Get<Selectable>() is { IsInteractable: false }) return;
        (_step, _stepCount, _isHolding) = (0, 0, true);
        _tickStamp = _tickStampThreshold = GameTime.RealNow;
        Told?.Invoke(_stepSettingList[0].Value);
    }

    public void OnPointerUp(PointerEvent e) => LetGo();

    /// <summary>Counts no further until the button is pressed anew.</summary>
    public void LetGo() => _isHolding = false;

    public void UpdateFunc()
    {
        double now = GameTime.RealNow;
        StepSetting stage = _stepSettingList[_step];
        if (!_isHolding || (now - _tickStampThreshold) * 1000 < _holdingThreshold || (now - _tickStamp) * 1000 < stage.Interval) return;
        _tickStamp = now;
        Told?.Invoke(stage.Value);
        if (_step == _stepSettingList.Count - 1 || ++_stepCount < stage.Times) return;
        _step++;
        _stepCount = 0;
    }

    protected override void OnEnabled() => UpdateManager.Instance.AddUpdate(this);

    protected override void OnDisabled()
    {
        _isHolding = false;
        UpdateManager.Instance.RemoveUpdate(this);
    }
}
