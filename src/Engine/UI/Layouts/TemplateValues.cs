using System.Globalization;
using System.Numerics;

namespace Varno.Engine;

/// <summary>Turns the texts of templates and layouts into values of the fields that they are for.</summary>
public static class TemplateValues
{
    /// <summary>False when the text is no value of that type. Numbers stand apart by blanks or commas, colours by their theme names, sprites by theirs.</summary>
    public static bool TryRead(string text, Type type, out object? value)
    {
        value = null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) value = text;
        else if (type == typeof(bool)) value = text is "true" or "1" ? true : text is "false" or "0" ? false : null;
        else if (type == typeof(int)) value = int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int i) ? i : null;
        else if (type == typeof(float)) value = TextLine.TryNumber(text, out float f) ? f : null;
        else if (type == typeof(Color)) value = Theme.TryColor(text, out Color c) || Color.TryParse(text, out c) ? c : null;
        else if (type == typeof(Sprite)) value = Theme.Picture(text) ?? Pictures.Find(text);
        else if (type == typeof(TextStyle)) value = Theme.FindText(text);
        else if (type.IsEnum) value = Enum.TryParse(type, text, ignoreCase: true, out object? e) ? e : null;
        else if (type.IsArray) value = ReadArray(text, type.GetElementType()!);
        else if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)) value = ReadList(text, type);
        else value = ReadNumbers(text, type);
        return value is not null;
    }

    private static object? ReadNumbers(string text, Type type)
    {
        string[] words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var n = new float[words.Length];
        for (int i = 0; i < n.Length; i++)
            if (!TextLine.TryNumber(words[i], out n[i])) return null;
        if (type == typeof(Vector2) && n.Length is 1 or 2) return new Vector2(n[0], n[^1]);
        if (type == typeof(Vector3) && n.Length == 3) return new Vector3(n[0], n[1], n[2]);
        if (type == typeof(Vector4) && n.Length == 4) return new Vector4(n[0], n[1], n[2], n[3]);
        if (type == typeof(Quaternion) && n.Length == 3) return Rotations.Euler(n[0], n[1], n[2]);
        if (type == typeof(Insets)) return n.Length == 1 ? Insets.All(n[0]) : n.Length == 4 ? new Insets(n[0], n[1], n[2], n[3]) : null;
        if (type == typeof(Rect) && n.Length == 4) return new Rect(n[0], n[1], n[2], n[3]);
        return null;
    }

    private static Array? ReadArray(string text, Type element)
    {
        string[] words = Words(text, element);
        var array = Array.CreateInstance(element, words.Length);
        for (int i = 0; i < words.Length; i++)
        {
            if (!TryRead(words[i], element, out object? value)) return null;
            array.SetValue(value, i);
        }
        return array;
    }

    private static object? ReadList(string text, Type type)
    {
        if (ReadArray(text, type.GetGenericArguments()[0]) is not { } array) return null;
        var list = (System.Collections.IList)Activator.CreateInstance(type)!;
        foreach (object? item in array) list.Add(item);
        return list;
    }

    private static string[] Words(string text, Type element) =>
        text.Split(element == typeof(string) || element == typeof(Sprite) || element.IsEnum || element == typeof(int) || element == typeof(float) || element == typeof(Color) ? [' '] : [';'],
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}
