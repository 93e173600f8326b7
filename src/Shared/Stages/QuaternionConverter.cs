using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>A rotation as x, y, z and w, in the short form of stage files.</summary>
public sealed class QuaternionConverter : JsonConverter<Quaternion>
{
    public override Quaternion Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        Vector4 v = VectorText.Read(ref reader);
        return new(v.X, v.Y, v.Z, v.W);
    }

    public override void Write(Utf8JsonWriter writer, Quaternion value, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        VectorText.Write(writer, "x", value.X, plain: false);
        VectorText.Write(writer, "y", value.Y, plain: false);
        VectorText.Write(writer, "z", value.Z, plain: false);
        VectorText.Write(writer, "w", value.W, plain: false);
        writer.WriteEndObject();
    }
}
