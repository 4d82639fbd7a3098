#pragma once

#include "core/di/environment.h"
#include "core/di/service_container.h"

// Makes the registrations of a module in the container: those for other environments than the
// build's are left out. The first helper fixes the environment for all later ones. Without
// environments a registration counts in each.
class RegistrationHelper {
public:
    explicit RegistrationHelper(ServiceContainer& container, Environments environment = {})
        : m_container(&container)
    {
        container.fixEnvironment(environment);
    }

    template <class T>
    void registerLazySingleton(ServiceContainer::Factory<T> factory, Environments environments = {},
        std::function<void(T&)> dispose = {})
    {
        if (admits(environments))
            m_container->registerLazySingleton<T>(std::move(factory), std::move(dispose));
    }

    // The same, of a class whose constructor takes registered objects and use cases only.
    template <class T, std::derived_from<T> Implementation = T>
    void registerLazySingleton(Environments environments = {})
    {
        if (admits(environments))
            m_container->registerLazySingleton<T, Implementation>();
    }

    // An object that takes time to build. It is registered when it is there.
    template <class T>
    Task<> registerAwaitedSingleton(
        std::function<Task<std::shared_ptr<T>>(ServiceContainer&)> factory,
        Environments environments = {})
    {
        if (!admits(environments))
            return nothing();
        return registerWhenBuilt<T>(m_container, std::move(factory));
    }

    template <class T>
    void registerConstant(const QString& name, T value, Environments environments = {})
    {
        if (admits(environments))
            m_container->registerConstant<T>(name, std::move(value));
    }

private:
    static Task<> nothing() { co_return; }

    template <class T>
    static Task<> registerWhenBuilt(ServiceContainer* container,
        std::function<Task<std::shared_ptr<T>>(ServiceContainer&)> factory)
    {
        std::shared_ptr<T> instance = co_await factory(*container);
        container->registerLazySingleton<T>([instance](ServiceContainer&) { return instance; });
    }

    bool admits(Environments environments) const
    {
        return !environments || (environments & m_container->environment());
    }

    ServiceContainer* m_container;
};

// Registers what belongs to one signed-in user. The composition root registers this function
// itself, for whoever opens the scope "authenticated".
using AuthenticatedScopeInitialiser = std::function<Task<>(RegistrationHelper, quint32 userNumber)>;
