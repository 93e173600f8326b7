using System.Numerics;
using System.Text.Json;

namespace Varno.Shared;

/// <summary>The numbers of places and rotations in JSON.</summary>
internal static class VectorText
{
    /// <summary>Reads what there is of x, y, z and w, in any order; other members are passed over.</summary>
    public static Vector4 Read(ref Utf8JsonReader reader)
    {
        Vector4 value = default;
        if (reader.TokenType != JsonTokenType.StartObject) throw new JsonException("a place or rotation is an object");
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string name = reader.GetString()!;
            reader.Read();
            switch (name)
            {
                case "x": value.X = FloatConverter.Read(ref reader); break;
                case "y": value.Y = FloatConverter.Read(ref reader); break;
                case "z": value.Z = FloatConverter.Read(ref reader); break;
                case "w": value.W = FloatConverter.Read(ref reader); break;
                default: reader.Skip(); break;
            }
        }
        return value;
    }

    public static void Write(Utf8JsonWriter writer, string name, float value, bool plain)
    {
        writer.WritePropertyName(name);
        if (plain) writer.WriteNumberValue(value);
        else FloatConverter.Write(writer, value);
    }
}
