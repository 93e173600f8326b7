namespace Varno.Bench;

/// <summary>60 foes that flash at once, beside setting one value on all of their parts.</summary>
internal sealed class Flashes : Benchmark
{
    private const int Count = 60;

    public override void Run()
    {
        TextAssets.ReadFolder("assets");
        var foes = new CharacterMaterial[Count];
        for (int i = 0; i < Count; i++) foes[i] = ModelLibrary.Build("jar_hopper")!.Copy().Get<CharacterMaterial>()!;
        Renderer[] parts = [.. foes.SelectMany(f => f.GetRenderer())];
        var bare = new PropertyBlock();
        float value = 0;
        Action flash = () =>
        {
            value += 0.001f;
            foreach (CharacterMaterial f in foes)
            {
                f.SetPropertyFloat(VarnoMaterialProperty.i_RimMin, value);
                f.UpdatePropertyBlock();
            }
        };
        Compare(FormattableString.Invariant($"{Count} models with {parts.Length} parts flash"), flash, () =>
        {
            for (int i = 0; i < parts.Length; i++) bare.Set(i & 15, value += 0.001f);
        }, 0.3);
        Allocates("  allocated in it", flash);
    }
}
