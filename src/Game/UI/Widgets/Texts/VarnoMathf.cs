using System.Text;

namespace Varno.Game;

/// <summary>Breaks texts by the width of the place that they stand in.</summary>
public sealed class VarnoMathf : ManagedSingleton<VarnoMathf>
{
    public override void Initialize() { }
    public override void Dispose() { }

    /// <summary>The text with line breaks in it, so that no line is wider than its place. Marks in angle brackets pass through.</summary>
    public string GetWarpString(string p_inputStr, Text p_text)
    {
        float width = p_text.RectTransform.Rect.Width, line = 0;
        var result = new StringBuilder(p_inputStr.Length + 4);
        bool inMark = false;
        for (int i = 0; i < p_inputStr.Length; i++)
        {
            char c = p_inputStr[i];
            // Both halves of a character stay together.
            int length = char.IsHighSurrogate(c) && i + 1 < p_inputStr.Length ? 2 : 1;
            if (inMark) inMark = c != '>';
            else
            {
                inMark = c == '<';
                float advance = c == '\n' ? 0 : p_text.WidthOf(p_inputStr.Substring(i, length));
                if (c != '\n' && line + advance <= width) line += advance;
                else
                {
                    if (c != '\n') result.Append('\n');
                    line = advance;
                }
            }
            result.Append(p_inputStr, i, length);
            i += length - 1;
        }
        return result.ToString();
    }
}
