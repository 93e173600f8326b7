using Varno.Game.Friends;

namespace Varno.Game.Guild;

/// <summary>Members of the guild stroll about its square: each comes to one end of a free path, walks to the other, and goes.</summary>
public sealed class GuildMainSceneNPCController : Component
{
    private const int DeployCheckIntervalMin = 3, DeployCheckIntervalMax = 9;
    private const float MoveSpeed = 1.1f, AppearTime = 0.3f, LookAround = 1.2f, Size = 0.78f;
    /// <summary>Degrees by which they turn from the side to the viewer.</summary>
    private const float ToViewer = 25;
    private const string Arriving = "fx_guild_teleport_in", Leaving = "fx_guild_teleport_out";

    /// <summary>Each begins at the node and ends at the one below it.</summary>
    [Bound] private Transform[] paths = [];

    private readonly List<Transform> _pathsFree = [];
    private readonly HashSet<string> _out = [];

    /// <summary>They stand still while nobody sees them.</summary>
    public bool IsPaused { get; set; }

    public void Begin()
    {
        _pathsFree.AddRange(paths);
        StartRoutine(Deploy());
    }

    private IEnumerator<Wait?> Deploy()
    {
        while (true)
        {
            yield return Wait.Until(() => !IsPaused);
            if (_pathsFree.Count > 0 && Next() is { } member)
            {
                Transform path = _pathsFree[TemUtility.Random(0, _pathsFree.Count - 1)];
                _pathsFree.Remove(path);
                _out.Add(member.m_PlayerId);
                Send(member, path);
            }
            yield return Wait.Seconds(TemUtility.Random(DeployCheckIntervalMin, DeployCheckIntervalMax));
        }
    }

    /// <summary>Any member who is known and not out already.</summary>
    private SocketPlayerHUD? Next()
    {
        SocketPlayerHUD[] home = [.. GuildSystem.Instance.MemberInfoListCache.Select(m => VarnoCommunityManager.Instance.dicHUD.GetValueOrDefault(m.MemberId)).OfType<SocketPlayerHUD>().Where(hud => !_out.Contains(hud.m_PlayerId))];
        return home.Length == 0 ? null : home[TemUtility.Random(0, home.Length - 1)];
    }

    private void Send(SocketPlayerHUD member, Transform path)
    {
        string model = Data.SKIN_TABLE_DICT.GetValueOrDefault(member.m_StandbyCharSkin)?.s_MODEL ?? Tables.GetCharacterTable(member.m_StandbyCharID)?.s_MODEL ?? "";
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(AssetBundleScriptableObject.Instance.m_modelCharacter + model, model + "_U.prefab", template =>
        {
            if (Exists(this) && template is not null) StartRoutine(Stroll(template.Copy(Transform), member.m_PlayerId, path));
        });
    }

    private IEnumerator<Wait?> Stroll(SceneObject hero, string member, Transform path)
    {
        Vector3 from = path.Position, to = path.Child(0).Position;
        if (TemUtility.Random(0, 1) == 0) (from, to) = (to, from);
        Transform body = hero.Transform;
        (body.Position, body.LocalScale, body.LocalEuler) = (from, new(Size), new(0, MathF.Sign(to.X - from.X) * (90 + ToViewer), 0));
        hero.Get<Figure>()?.ShadowWidth = 1;
        var animator = hero.GetOrAdd<Animator>();
        animator.Controller = AssetsBundleManager.Instance.GetAssetSync<AnimatorController>("model/animator/empty", "strolling");
        animator.Play("stand");

        hero.IsOn = false;
        FxManager.Instance.Play(Arriving, from, Quaternion.Identity);
        yield return Wait.Seconds(AppearTime);
        hero.IsOn = true;
        yield return Wait.Seconds(LookAround);
        animator.Play("walk");
        for (float way = Vector3.Distance(from, to), walked = 0; walked < way;)
        {
            if (!IsPaused) body.Position = Vector3.Lerp(from, to, Math.Min(1, (walked += MoveSpeed * GameTime.Delta) / way));
            yield return null;
        }
        animator.Play("stand");
        yield return Wait.Seconds(LookAround);
        FxManager.Instance.Play(Leaving, to, Quaternion.Identity);
        yield return Wait.Seconds(AppearTime);
        Remove(hero);
        _out.Remove(member);
        _pathsFree.Add(path);
    }
}
