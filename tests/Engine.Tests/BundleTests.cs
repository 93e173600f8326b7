using System.Buffers.Binary;
using System.IO.Hashing;
using System.Text;

namespace Varno.Engine.Tests;

public class BundleTests : EngineFixture
{
    private static AssetSource Source(string name, string kind, string text) => new(name, kind, name + "." + kind, Encoding.UTF8.GetBytes(text));

    private static readonly byte[] Packed = BundleFile.Write([Source("door", "text", "open"), Source("door", "template", """<template><node name="knob"/></template>"""), Source("wall", "text", "grey")]);

    private static AssetBundle? Load(byte[] bytes)
    {
        (AssetBundle? bundle, int told) = (null, 0);
        AssetBundles.LoadFromMemory(bytes, b => (bundle, told) = (b, told + 1));
        Assert.Equal(0, told);
        Frames(2);
        Assert.Equal(1, told);
        return bundle;
    }

    [Fact]
    public void Assets_are_found_by_name_and_type_and_templates_outlive_their_bundle_unless_asked()
    {
        AssetBundle bundle = Load(Packed)!;
        Assert.Equal(["door", "door", "wall"], bundle.AssetNames.Order());
        Assert.Equal("open", bundle.Load<TextAsset>("Door")!.Text);
        SceneObject template = bundle.Load<SceneObject>("door")!;
        Assert.Same(template, bundle.Load<SceneObject>("door_G.prefab"));
        Assert.Null(bundle.Load<SceneObject>("wall"));
        Assert.Null(bundle.Load<TextAsset>("window"));

        bundle.Unload(withAssets: false);
        SceneObject copy = template.Copy();
        AssetBundle again = Load(Packed)!;
        SceneObject second = again.Load<SceneObject>("door")!;
        AssetBundles.UnloadAll();
        Assert.True(second == null && EngineObject.Exists(copy) && copy.Transform.ChildCount == 1);
    }

    /// <summary>Damage of every sort is one line in the log, and the game goes on.</summary>
    [Theory]
    [InlineData("empty")]
    [InlineData("another file")]
    [InlineData("cut off")]
    [InlineData("one bit")]
    [InlineData("packed wrongly")]
    [InlineData("false length")]
    public void A_damaged_bundle_is_one_clear_line(string damage)
    {
        byte[] bytes = [.. Packed];
        switch (damage)
        {
            case "empty": bytes = []; break;
            case "another file": bytes = Encoding.UTF8.GetBytes("<html>404</html>, and so on"); break;
            case "cut off": bytes = bytes[..^9]; break;
            case "one bit": bytes[^5] ^= 1; break;
            case "packed wrongly": bytes.AsSpan(12).Fill(0xA5); break;
            default:
                bytes = [.. bytes[..12], .. Brotli([1, 1, (byte)'a', 1, (byte)'b', 1, (byte)'c', 255, 255, 255, 127])];
                break;
        }
        if (damage is "packed wrongly" or "false length") BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(8), Crc32.HashToUInt32(bytes.AsSpan(12)));
        Assert.Null(Load(bytes));
        Assert.StartsWith("error: a bundle can't be read: ", Assert.Single(Said));
    }

    private static byte[] Brotli(byte[] plain)
    {
        var packed = new MemoryStream();
        using (var stream = new System.IO.Compression.BrotliStream(packed, System.IO.Compression.CompressionLevel.Fastest)) stream.Write(plain);
        return packed.ToArray();
    }

    [Fact]
    public void The_manifest_names_direct_needs_and_all_of_them()
    {
        var manifest = new BundleManifest("ui/a ui/b texture/c\nui/b texture/d\ntexture/d ui/a\n");
        Assert.Equal(["ui/b", "texture/c"], manifest.Direct("UI/a"));
        Assert.Equal(["texture/c", "texture/d", "ui/b"], manifest.All("ui/a").Order());
        Assert.Empty(manifest.All("unknown"));
    }
}
