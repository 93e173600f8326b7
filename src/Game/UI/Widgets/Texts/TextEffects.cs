using System.Globalization;

namespace Varno.Game;

/// <summary>Moves the letters of a text apart.</summary>
public sealed class TextSpacing : Component
{
    [TemplateField] public float _textSpacing = 1;

    protected override void OnEnabled() => Space(_textSpacing);
    protected override void OnDisabled() => Space(0);

    private void Space(float by)
    {
        if (SceneObject.Get<Text>() is { } text) text.Style = text.Style with { LetterSpacing = by };
    }
}

/// <summary>Makes the first letter of a text larger, and gives it and the others their colours.</summary>
public sealed class FirstColorFontRender : Component
{
    [TemplateField] public Color m_ColorFirst = Color.White, m_ColorOther = Color.White;
    [TemplateField] public float m_fFirstFontScale = 1.2f;

    private string _dressed = "";

    protected override void OnLateFrame()
    {
        if (SceneObject.Get<Text>() is not { Value.Length: > 0 } text || text.Value == _dressed) return;
        int first = StringInfo.GetNextTextElementLength(text.Value);
        text.Color = m_ColorOther;
        text.Value = _dressed = string.Create(CultureInfo.InvariantCulture,
            $"<size={text.Style.Size * m_fFirstFontScale}><color=#{m_ColorFirst.ToHex()}>{text.Value[..first]}</color></size>{text.Value[first..]}");
    }
}
