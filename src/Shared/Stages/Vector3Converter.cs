using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>A place as x, y and z: in short form on the records of stage files, as plain numbers everywhere else.</summary>
public sealed class Vector3Converter(bool plain) : JsonConverter<Vector3>
{
    public Vector3Converter() : this(plain: false) { }

    public override Vector3 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        Vector4 v = VectorText.Read(ref reader);
        return new(v.X, v.Y, v.Z);
    }

    public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        VectorText.Write(writer, "x", value.X, plain);
        VectorText.Write(writer, "y", value.Y, plain);
        VectorText.Write(writer, "z", value.Z, plain);
        writer.WriteEndObject();
    }
}
