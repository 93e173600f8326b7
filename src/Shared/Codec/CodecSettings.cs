using System.Reflection;

namespace Varno.Shared;

/// <summary>The secrets that client, server and every stored file have in common; the build supplies them, a program's settings may replace them at its start.</summary>
public static class CodecSettings
{
    /// <summary>The shared AES key as text: 32 characters.</summary>
    public static string Key { get; set; } = FromBuild("CipherKey");

    /// <summary>The shared AES initialisation vector as text: 16 characters.</summary>
    public static string Iv { get; set; } = FromBuild("CipherIv");

    private static string FromBuild(string name) =>
        typeof(CodecSettings).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(entry => entry.Key == name).Value!;
}
