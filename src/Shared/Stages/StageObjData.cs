using System.Numerics;
using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>An object placed in a stage, or inside another one.</summary>
public sealed class StageObjData
{
    /// <summary>The name of the object at the top of the scene that it hangs below; none when empty.</summary>
    public string sGroupID = "";
    public string name = "";
    [JsonConverter(typeof(Vector3Converter))] public Vector3 position;
    [JsonConverter(typeof(Vector3Converter))] public Vector3 scale = Vector3.One;
    [JsonConverter(typeof(QuaternionConverter))] public Quaternion rotate = Quaternion.Identity;
    /// <summary>The template's name between the last slash and ".prefab".</summary>
    public string path = "";
    public string bunldepath = "";
    /// <summary>The number of its type, then a comma and its save text.</summary>
    public string property = "";
}
