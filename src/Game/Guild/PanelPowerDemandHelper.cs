using System.Globalization;

namespace Varno.Game.Guild;

/// <summary>Takes the power that a guild asks of newcomers, up to what it may ask.</summary>
public sealed class PanelPowerDemandHelper : Component, IPointerEnter, IPointerExit
{
    [TemplateField] public Color _colorTextSelection = Color.White;
    [Bound] private InputField _inputField = null!;
    [Bound(Optional = true)] private VarnoInputTextSoundHelper? _soundHelper;

    private Color _colorTextOrigin;
    private int _maxValue = int.MaxValue;
    private bool _isPointerHovering;

    /// <summary>An empty field asks for nothing.</summary>
    public int Value { get => Parse(_inputField.Value); set => _inputField.Value = value.ToString(CultureInfo.InvariantCulture); }

    private static int Parse(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : 0;

    protected override void OnCreated()
    {
        _colorTextOrigin = _inputField.Display!.Color;
        _inputField.Changed.Add(OnValueChanged);
        _inputField.Selected.Add(OnClickPanel);
        _inputField.Ended.Add(_ => OnEndInput());
        _inputField.Deselected.Add(OnDeselected);
    }

    public void Setup(int value, int maximum)
    {
        _maxValue = maximum;
        Value = Math.Min(value, maximum);
    }

    public void OnClickPanel()
    {
        if (!_inputField.IsActive) _inputField.Activate();
        _inputField.Display!.Color = _colorTextSelection;
        _soundHelper?.OnClickInputArea();
    }

    public void OnValueChanged(string text)
    {
        if (text.Length == 0) return;
        // More digits than a number has are too much too.
        int value = text.All(char.IsAsciiDigit) && text.TrimStart('0').Length > 9 ? int.MaxValue : Math.Max(0, Parse(text));
        if (value > _maxValue)
        {
            CommonUIHelper.ShowCommonTipUI(Texts.GetStr("GUILD_POWER_WARN", _maxValue), false, OnConfirmMaxValue);
            Value = _maxValue;
            _inputField.Interactable = _isPointerHovering = false;
            _soundHelper?.OnEndEditInput();
        }
        else if (text != value.ToString(CultureInfo.InvariantCulture)) Value = value;
    }

    public void OnConfirmMaxValue() => _inputField.Interactable = true;

    public void OnEndInput()
    {
        if (!_isPointerHovering) _soundHelper?.OnEndEditInput();
    }

    public void OnDeselected()
    {
        _inputField.Display!.Color = _colorTextOrigin;
        if (_inputField.Value.Length == 0) Value = 0;
    }

    public void OnPointerEnter(PointerEvent e) => _isPointerHovering = true;
    public void OnPointerExit(PointerEvent e) => _isPointerHovering = false;
}
