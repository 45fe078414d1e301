#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "trees/TreeVocabulary.h"

// Tells the trees which properties and methods a type of agent has:
//
//   auto& type = TreeType<SceneTree>::declare("SceneTree");
//   type.property("videoIsSuccess", &SceneTree::videoIsSuccess);  // or a getter and a setter
//   type.method("showNode", &SceneTree::showNode);
//   TreeType<SceneTree>::publish();
//
// Properties, parameters and results may be bool, int, float or std::string. A method may also return nothing
// or a TreeStatus.
template <class Agent>
class TreeType {
public:
    // Begins a new declaration of this type of agent. Agents get the newly declared properties and methods
    // only if they are made after `publish`.
    static TreeType& declare(const std::string& /*name*/) {
        TreeType& type = only();
        type.declared_ = std::make_shared<trees::Vocabulary>();
        return type;
    }

    // From now on, new agents have the properties and methods that were declared last.
    static void publish() { only().published_ = only().declared_; }
    // From now on, new agents have no properties and methods, and cannot load trees.
    static void withdraw() { only().published_ = nullptr; }

    // Returns the properties and methods of new agents; null while the type is not published.
    static std::shared_ptr<const trees::Vocabulary> vocabulary() { return only().published_; }

    template <class T, class Owner>
    requires std::is_object_v<T>
    void property(const std::string& name, T Owner::*member) {
        property(
            name, [member](const Agent& agent) { return agent.*member; },
            [member](Agent& agent, T value) { agent.*member = std::move(value); });
    }

    // Declares a property by the functions that read and set it. They are member functions, or functions
    // whose first parameter is the agent.
    template <class Getter, class Setter>
    void property(const std::string& name, Getter getter, Setter setter) {
        using T = std::decay_t<std::invoke_result_t<Getter, Agent&>>;
        static_assert(isData<T>, "properties are bool, int, float or std::string");
        declared_->properties[name] = {
            kind<T>(),
            [getter](TreeAgent& agent) { return trees::Value(T(std::invoke(getter, cast(agent)))); },
            [setter](TreeAgent& agent, trees::Value value) {
                std::invoke(setter, cast(agent), std::get<T>(std::move(value)));
            }};
    }

    template <class Result, class Owner, class... Parameters>
    void method(const std::string& name, Result (Owner::*function)(Parameters...)) {
        add<Result, Parameters...>(name, function, std::index_sequence_for<Parameters...>());
    }
    template <class Result, class Owner, class... Parameters>
    void method(const std::string& name, Result (Owner::*function)(Parameters...) const) {
        add<Result, Parameters...>(name, function, std::index_sequence_for<Parameters...>());
    }

private:
    template <class T>
    static constexpr bool isData = std::is_same_v<T, bool> || std::is_same_v<T, int> ||
                                   std::is_same_v<T, float> || std::is_same_v<T, std::string>;

    template <class T>
    static trees::Kind kind() {
        if constexpr (std::is_void_v<T>) {
            return trees::Kind::None;
        } else {
            return trees::kindOf(trees::Value(T()));
        }
    }

    static TreeType& only() {
        static TreeType& type = *new TreeType;
        return type;
    }

    static Agent& cast(TreeAgent& agent) { return static_cast<Agent&>(agent); }

    template <class Result, class... Parameters, class Function, size_t... Places>
    void add(const std::string& name, Function function, std::index_sequence<Places...>) {
        using T = std::decay_t<Result>;
        static_assert(sizeof...(Parameters) <= 8, "methods have at most 8 parameters");
        static_assert((isData<std::decay_t<Parameters>> && ...),
                      "parameters are bool, int, float or std::string");
        static_assert(isData<T> || std::is_void_v<T> || std::is_same_v<T, TreeStatus>,
                      "results are bool, int, float, std::string, TreeStatus or nothing");
        declared_->methods[name] = {kind<T>(),
                                    {kind<std::decay_t<Parameters>>()...},
                                    [function]([[maybe_unused]] TreeAgent& agent,
                                               [[maybe_unused]] std::vector<trees::Value>& arguments) {
                                        const auto call = [&]() -> Result {
                                            return (cast(agent).*function)(std::get<std::decay_t<Parameters>>(
                                                std::move(arguments[Places]))...);
                                        };
                                        if constexpr (std::is_void_v<Result>) {
                                            call();
                                            return trees::Value();
                                        } else {
                                            return trees::Value(T(call()));
                                        }
                                    }};
    }

    std::shared_ptr<trees::Vocabulary> declared_;
    std::shared_ptr<const trees::Vocabulary> published_;
};
