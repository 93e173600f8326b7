using System.Globalization;

namespace Varno.Game;

/// <summary>Shows one effect after the other and what it costs, for those who make them: ./play --scene fxviewer. Left and right change it, space plays it again.</summary>
public sealed class FxViewer : Component
{
    private const float MemoryOfOne = 50f / 1024;
    private static readonly Color Red = new(1, 0, 0), Amber = new(1, 0.36078432f, 0.015686275f), Yellow = new(1, 0.92f, 0.016f), Green = new(0, 1, 0);

    [Bound] private Text textName = null!, textTotalAmount = null!, textPsAmount = null!, textPsAmountMax = null!, textPsMemory = null!, textPsTime = null!;

    /// <summary>All effects that have a text of their own, unless somebody chose some.</summary>
    public List<string> list = [];

    private SceneObject? nowGo;
    private ParticleSystem[] goChildren = [];
    private int nowIdx, countMax, updateCount;
    private float total, time;

    protected override void OnStarted()
    {
        if (list.Count == 0) list.AddRange(EffectLibrary.Names.Order(StringComparer.OrdinalIgnoreCase));
        UpdateIdx(0);
    }

    protected override void OnFrame()
    {
        if (Keyboard.Pressed("Left")) OnClickAdd(-1);
        if (Keyboard.Pressed("Right")) OnClickAdd(1);
        if (Keyboard.Pressed("Space")) OnClickAgain();
        Count();
    }

    public void OnClickAdd(int add) => UpdateIdx(add);

    public void OnClickAgain()
    {
        ForgetCount();
        if (Exists(nowGo)) PlayAll(nowGo);
    }

    private void UpdateIdx(int add)
    {
        if (list.Count == 0) return;
        nowIdx += add;
        if (nowIdx >= list.Count) nowIdx = 0;
        if (nowIdx < 0) nowIdx = list.Count - 1;
        ForgetCount();
        Remove(nowGo);
        textTotalAmount.Value = $"{nowIdx}/{list.Count - 1}";
        textName.Value = "Name:" + list[nowIdx];
        nowGo = (Templates.Find(list[nowIdx]) ?? EffectLibrary.Build(list[nowIdx])).Copy(Vector3.Zero, Quaternion.Identity);
        nowGo.Name = list[nowIdx];
        PlayAll(nowGo);
    }

    private void PlayAll(SceneObject effect)
    {
        goChildren = effect.GetAllBelow<ParticleSystem>();
        foreach (ParticleSystem s in goChildren)
        {
            s.Rewind(children: false);
            s.Play(children: false);
        }
        int n = goChildren.Length;
        textPsMemory.Color = n > 11 ? Red : n > 7 ? Amber : n > 3 ? Yellow : Green;
        textPsMemory.Value = string.Create(CultureInfo.InvariantCulture, $"Memory:{n * MemoryOfOne:F2} MB");
    }

    private void ForgetCount() => (countMax, total, updateCount, time) = (0, 0, 0, 0);

    private void Count()
    {
        int sum = 0;
        foreach (ParticleSystem s in goChildren)
            if (Exists(s)) sum += s.Count;
        foreach (ParticleSystem s in goChildren)
        {
            if (!Exists(s) || s.Count == 0 || s.Time <= time) continue;
            time = s.Time;
            total += sum;
            updateCount++;
        }
        if (sum >= countMax)
        {
            countMax = sum;
            textPsAmountMax.Color = sum > 499 ? Red : sum > 99 ? Yellow : Green;
        }
        float avg = updateCount > 0 ? total / updateCount : 0;
        textPsAmount.Value = string.Create(CultureInfo.InvariantCulture, $"Count:{sum},Average:{avg:F0}");
        textPsAmountMax.Value = $"Max:{countMax}";
        textPsTime.Value = string.Create(CultureInfo.InvariantCulture, $"Time:{time}");
    }
}
