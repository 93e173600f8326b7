namespace Varno.Battle;

/// <summary>How he arrives, wins and leaves. To be said in <see cref="Skills"/>.</summary>
public abstract partial class HeroController
{
    private Occasions _occasions = null!;

    /// <summary>A part of his model that is off otherwise, also one that he holds in a skill. It is there on all these occasions, or for a part of the motion, and fades with him. What he always wears is off instead.</summary>
    protected void Brings(string node, Occasion when = Occasion.All, float from = 0, float to = float.MaxValue)
    {
        if (Transform.FindDeep(node) is { } part) _occasions.Bring(part.SceneObject, when, from, to);
        else Log.Error($"{GetType().Name} has no {node} to bring along");
    }

    /// <summary>Something that happens once when the motion has come so far: a word, a sound.</summary>
    protected void On(Occasion when, float part, Action act) => _occasions.Add(when, part, act);

    /// <summary>The same with an effect where he stands.</summary>
    protected void On(Occasion when, float part, string effect)
    {
        FxManager.Instance.PreloadFx(effect);
        On(when, part, () => Effect(effect, Hero.Transform.Position));
    }

    /// <summary>He comes as somebody else, and shows himself when the motion has come so far.</summary>
    protected void ComesAs(string model, float until)
    {
        StageResManager.LoadObject(AssetBundleScriptableObject.Instance.m_modelCharacter + model, model + "_G.prefab");
        Hero.Arrival.Guise = (model, until);
    }

    /// <summary>His player doesn't see his health before he has arrived.</summary>
    protected void HidesHealthAtFirst() => Hero.Arrival.HidesBar = true;

    /// <summary>He lands without a word.</summary>
    protected void SaysNothingAtFirst() => Hero.Arrival.IsSilent = true;

    /// <summary>Whatever he brings along otherwise has stayed elsewhere.</summary>
    protected virtual bool TravelsLight => false;
}
