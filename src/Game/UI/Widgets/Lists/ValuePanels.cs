namespace Varno.Game;

/// <summary>What panels with a number have in common: its name, and colours for enough and not enough.</summary>
public abstract class ValuePanel : Component
{
    [TemplateField] public Color _colorTextEnough = Color.White, _colorTextNotEnough = Color.White, _colorOutlineEnough = Color.Black, _colorOutlineNotEnough = Color.Black;
    [Bound(Optional = true)] private Text? _textName;

    protected void SetName(string name)
    {
        if (_textName is not null) _textName.Value = name;
    }

    /// <summary>Below 0 there is not enough.</summary>
    protected void Show(Text text, int value, bool check)
    {
        text.Value = value.Grouped();
        if (!check) return;
        text.Color = value >= 0 ? _colorTextEnough : _colorTextNotEnough;
        text.Style = text.Style with { EdgeColor = value >= 0 ? _colorOutlineEnough : _colorOutlineNotEnough };
    }
}

/// <summary>A number with its name.</summary>
public sealed class PanelValueInfoHelper : ValuePanel
{
    [Bound] private Text _textValue = null!;

    public void Setup(string valueText) => _textValue.Value = valueText;

    public void Setup(string name, string valueText)
    {
        SetName(name);
        Setup(valueText);
    }
}

/// <summary>A number before and after a change.</summary>
public sealed class PanelValueBeforeAfterHelper : ValuePanel
{
    [Bound] private Text _textValueBefore = null!, _textValueAfter = null!;

    public void Setup(int before, int after, bool checkAfter = false)
    {
        _textValueBefore.Value = before.Grouped();
        Show(_textValueAfter, after, checkAfter);
    }

    public void MarkLoss(bool isLoss) => _textValueAfter.Color = isLoss ? _colorTextNotEnough : _colorTextEnough;

    public void Setup(string beforeText, string afterText) => (_textValueBefore.Value, _textValueAfter.Value) = (beforeText, afterText);

    public void Setup(string name, int before, int after, bool checkAfter = false)
    {
        SetName(name);
        Setup(before, after, checkAfter);
    }

    public void Setup(string name, string beforeText, string afterText)
    {
        SetName(name);
        Setup(beforeText, afterText);
    }
}

/// <summary>One of the two, as an upgrade needs it.</summary>
public sealed class PanelUpgradeInfoHelper : Component
{
    [Bound] private PanelValueInfoHelper _valueInfoHelper = null!;
    [Bound] private PanelValueBeforeAfterHelper _valueBeforeAfterHelper = null!;

    public void Setup(string name, int value) => Setup(name, value.Grouped());

    public void Setup(string name, int before, int after)
    {
        Setup(name, before.Grouped(), after.Grouped());
        _valueBeforeAfterHelper.MarkLoss(after < before);
    }

    public void Setup(string name, string valueText)
    {
        Show(change: false);
        _valueInfoHelper.Setup(name, valueText);
    }

    public void Setup(string name, string beforeText, string afterText)
    {
        Show(change: true);
        _valueBeforeAfterHelper.Setup(name, beforeText, afterText);
    }

    private void Show(bool change)
    {
        _valueInfoHelper.Show(!change);
        _valueBeforeAfterHelper.Show(change);
    }
}
