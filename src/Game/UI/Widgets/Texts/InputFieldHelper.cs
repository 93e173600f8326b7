namespace Varno.Game;

/// <summary>Tells letters from pictures and signs.</summary>
public static class InputFieldHelper
{
    /// <summary>False for a sign or the half of an emoji, which then becomes nothing.</summary>
    public static bool CheckForEmoji(char addedChar, out char newChar)
    {
        bool isSign = char.IsSurrogate(addedChar) || addedChar is '\u00a9' or '\u00ae' or (>= '\u2000' and <= '\u2e7f');
        newChar = isSign ? '\0' : addedChar;
        return !isSign;
    }
}

/// <summary>Holds a text field to letters and to a number of lines.</summary>
public sealed class VarnoInputFieldLimitHelper : Component
{
    /// <summary>0 for no limit.</summary>
    [TemplateField] public int _maxLine;
    [TemplateField] public bool _disallowEmoji;

    private InputField _inputField = null!;
    private int _characterLimit;

    protected override void OnCreated()
    {
        _inputField = SceneObject.Get<InputField>()!;
        // The field would cut what stands behind the caret; here only what is typed past the limit is refused.
        (_characterLimit, _inputField.Limit) = (_inputField.Limit, 0);
        _inputField.Validate += OnValidateInput;
        _inputField.Changed.Add(OnValueChanged);
    }

    protected override void OnRemoved() => _inputField.Changed.Remove(OnValueChanged);

    public char OnValidateInput(string text, int charIndex, char addedChar)
    {
        if (_characterLimit > 0 && Math.Max(charIndex, text.Length) >= _characterLimit) return '\0';
        if (_disallowEmoji) InputFieldHelper.CheckForEmoji(addedChar, out addedChar);
        return addedChar;
    }

    public void OnValueChanged(string value)
    {
        if (_maxLine < 1) return;
        string[] lines = value.Replace("\\n", "\n").Split('\n');
        if (lines.Length > _maxLine) _inputField.Value = string.Join('\n', lines.Take(_maxLine));
    }
}
